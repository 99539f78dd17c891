// Ten chests, five at a time. Each video opens the next one.
#pragma once

#include "engine/object/singleton.h"
#include "engine/ui/label.h"
#include "game/profile/save/storage.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

struct ChestRewards;
class ParticleSystem;
class VideoButton;

class BeginnerChest final : public Component {
 public:
  static void Describe(Type<BeginnerChest>& type);
  void Fill(const ChestRewards& record) const;
  void Show(bool isOpened, bool isNext);
  void Lift(bool open);  // opens or closes the lid, only to show the contents

 private:
  Ref<Image> closedCover, openedCover;
  Ref<CanvasGroup> chestscontent, told;  // the treasure, and the description of the contents
  Ref<Label> amounts;
  Ref<Image> prize;
  Ref<SceneObject> highlight_1, done, innerShine;
  Ref<ParticleSystem> blink;
};

class ChestsPopup final : public PopUp, public Singleton<ChestsPopup> {
 public:
  static void Describe(Type<ChestsPopup>& type);

  static constexpr Storage::Number opened{"BeginnerChest"};
  static int Opened();
  static bool IsChestAvailable();  // for the last five chests, this depends on the remote settings

  void OpenPopup(bool independentUpdate = true, std::function<void()> onComplete = {}) override;

  void OnStart() override;

 private:
  void ShowChests();
  void OpenChest();
  Routine ShowContents();

  std::vector<Ref<BeginnerChest>> chests;
  Ref<VideoButton> claimBtn;
  Ref<Button> infoBtn;
  RoutineHandle showContentsRoutine;
};

}  // namespace quill
