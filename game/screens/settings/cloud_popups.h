// Popups with questions about the save in the cloud. Each is part of its scene and stays hidden until it is
// needed.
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
  Completion<> Ask(SceneObject& panel);       // opens the panel; the result is the player's answer
  void Answer(SceneObject& panel, bool yes);  // closes the panel and ends `Ask` with this answer

  Ref<SceneObject> background;  // contains everything that is visible

 private:
  std::optional<Completion<>> answer;
};

// Lets the player choose between two saved games. The other one is deleted.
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
  enum class HighlightType { green, red, blue };  // kept, deleted, undecided
  static void Highlight(const Side& side, HighlightType type);
  static void ShowPlaytime(const Side& side, double seconds);

  Completion<> OpenPopup(double cloudSeconds);
  void SelectSave(std::optional<bool> isCloud);

  Ref<SceneObject> content, contentUI1, confirmUI1;
  Ref<Button> yesBtn, noBtn, cancelBtn;
  Side current, old;
  std::optional<bool> isCloudSelected;
};

// Offers to download a saved game from the cloud to a new device.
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

// Asks the player to update the app, because the save in the cloud comes from a newer version.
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

// Offers to sign in again if that failed at the start. Opens at most once while the game runs.
class DisconnectionPopup final : public PopUp {
 public:
  static void Describe(Type<DisconnectionPopup>& type);
  void OnStart() override;

 private:
  Routine OfferToReconnect();
  Routine Reconnect();

  Ref<Button> reconnectBtn, cancelBtn;
  static inline bool wasReconnectOffered = false;
};

// Loads the cloud's save from the menu if that wasn't possible at the start: the account answered too late,
// or the player signs in only now.
class LateCloudSave final : public Component {
 public:
  void OnStart() override;

 private:
  Routine LoadCloudSave();
};

}  // namespace quill
