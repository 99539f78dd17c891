// Offers the mysterious tower as another game mode, or names the level that unlocks it.
#pragma once

#include "engine/object/singleton.h"
#include "engine/ui/label.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class GameModesWindow final : public PopUp, public Singleton<GameModesWindow> {
 public:
  static void Describe(Type<GameModesWindow>& type);

  static bool IsTowerNew();  // unlocked, but never visited

  void OnStart() override;

 private:
  void SetupMysteryTower();
  void OpenTowerPopup();

  Ref<Button> playBtn;
  Ref<SceneObject> playImage, unlockParent, princessTowerExclamationMark;
  Ref<Label> unlockText;
};

}  // namespace quill
