// What the player is asked about his save in the cloud. Each stands in its scene unseen until that matters.
#pragma once

#include "engine/time/completion.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class Image;

class CloudPopup : public Component {
 public:
  static void Describe(Type<CloudPopup>& type);

 protected:
  Completion<> Ask(SceneObject& panel);
  void Answer(SceneObject& panel, bool yes);

  Ref<SceneObject> background;  // with everything that can be seen of it

 private:
  std::optional<Completion<>> answer;
};

// Two games, one of which has to go.
class ChooseSavedGameCanvas final : public CloudPopup {
 public:
  static void Describe(Type<ChooseSavedGameCanvas>& type);
  void OnCreate() override;
  void OnDestroy() override;

 private:
  struct Side {
    static void Describe(Type<Side>& type);
    Ref<Button> button;
    Ref<Image> frame, glow, picture, clock;
    Ref<Label> time;
    Ref<SceneObject> bin, overlay;
  };
  enum class HighlightType { green, red, blue };  // kept, thrown away, undecided
  static void Highlight(const Side& side, HighlightType type);
  static void ShowTime(const Side& side, double seconds);

  Completion<> OpenPopup(double cloudSeconds);
  void Select(std::optional<bool> cloud);

  Ref<SceneObject> content, contentUI1, confirmUI1;
  Ref<Button> yesBtn, noBtn, cancelBtn;
  Side current, old;
  std::optional<bool> isCloudSelected;
};

// A new device, and an old game in the cloud.
class SavedGamesPopup final : public CloudPopup {
 public:
  static void Describe(Type<SavedGamesPopup>& type);
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void Turn(bool toConfirmation);

  Ref<SceneObject> panel1, panel2;
  Ref<Button> downloadProgressBtn, newGameBtn, confirmNewGameBtn, backBtn;
};

// The game in the cloud is newer than this one.
class NewVersionAvailablePopup final : public CloudPopup {
 public:
  static void Describe(Type<NewVersionAvailablePopup>& type);
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void Turn(bool toConfirmation);

  Ref<SceneObject> content, initialElements, confirmationElements;
  Ref<Button> yesBtn, noBtn, confirmNoBtn, backBtn;
};

// Offers to sign in again, once in a run, where that didn't work at the start.
class DisconnectionPopup final : public PopUp {
 public:
  static void Describe(Type<DisconnectionPopup>& type);
  void OnStart() override;

 private:
  Routine OfferWhenLost();
  Routine Reconnect();

  Ref<Button> reconnectBtn, cancelBtn;
  static inline bool isOffered = false;
};

// Asks in the menu what the start could not: the account answered too late, or the player signs in only now.
class LateCloudSave final : public Component {
 public:
  void OnStart() override;

 private:
  Routine Settle();
};

}  // namespace quill
