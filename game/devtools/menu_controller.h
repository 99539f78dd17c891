// A developer's menu that pauses the game and starts any level. It isn't part of the normal scenes.
#pragma once

#include <vector>

#include "engine/object/ref_counted_flag.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/controls.h"

namespace quill {

class MenuController final : public Component {
 public:
  static void Describe(Type<MenuController>& type);
  void OnStart() override;

 private:
  void ShowMenu();
  void HideMenu();
  void OpenLevelsMenu();
  void StartLevel(int level);

  Ref<Button> menuBtn, levelsBtn, restartBtn, backToMapBtn, backBtn, startLevelButton;
  Ref<SceneObject> menu, levelsMenu;
  Ref<SceneObject> levels;  // one button per level, starting with 1
  Ref<TextField> inputLevel;
  ScopedHold timeStop;
};

}  // namespace quill
