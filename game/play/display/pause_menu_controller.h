// The pause button and the menu that it opens.
#pragma once

#include "engine/object/ref_counted_flag.h"
#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/ui/controls.h"
#include "game/base/open_scene.h"

namespace quill {

class PauseMenuController final : public Component, public Singleton<PauseMenuController> {
 public:
  static void Describe(Type<PauseMenuController>& type);

  bool isPaused = false;
  Event<> pause;  // raised when the player pauses, but not when the game loses focus
  Event<> unpause;

  bool IsOverPauseBtn() const;  // a finger is on the button

  void Pause();
  void UnPause();

  void OnStart() override;
  void OnFrame() override;
  void OnFocus(bool hasFocus) override;

 private:
  void Init();
  void PreloadMenu();
  Routine ShowButtons();
  void LeaveTo(Scene scene);

  bool isReady = false;  // the level is initialized
  ScopedHold timeStop, banner;
  Ref<SceneObject> pauseMenu;
  Ref<Button> pauseBtn;
  Ref<Toggle> musicBtn, soundBtn;
  Ref<Button> mapBtn, shopBtn;  // leave the level; the shop button replaces the map button in trial levels
  Ref<Button> restartBtn, resumeBtn;
  Ref<SceneObject> watchAdBtn;  // offers gold for watching a video
};

}  // namespace quill
