// The pause button and what opens behind it.
#pragma once

#include "engine/object/hold.h"
#include "engine/object/one.h"
#include "engine/object/type.h"
#include "engine/ui/controls.h"
#include "game/base/open_scene.h"

namespace quill {

class PauseMenuController final : public Component, public One<PauseMenuController> {
 public:
  static void Describe(Type<PauseMenuController>& type);

  bool isPaused = false;
  Event<> pause, unpause;

  bool IsOverPauseBtn() const;  // a finger is busy with the button

  void Pause();
  void UnPause();

  void OnStart() override;
  void OnFrame() override;
  void OnFocus(bool hasFocus) override;

 private:
  void Init();
  void Prepare();
  Routine ShowButtons();
  void LeaveTo(Scene scene);

  bool isReady = false;  // the level is built
  Hold stillness, banner;
  Ref<SceneObject> pauseMenu;
  Ref<Button> pauseBtn;
  Ref<Toggle> musicBtn, soundBtn;
  Ref<Button> mapBtn, shopBtn;  // the way out; trials lead back to the shop
  Ref<Button> restartBtn, resumeBtn;
  Ref<SceneObject> watchAdBtn;  // gold for a video
};

}  // namespace quill
