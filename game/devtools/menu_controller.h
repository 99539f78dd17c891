// For developers: stops the game, and starts any level. The player's scenes don't hold it.
#pragma once

#include <vector>

#include "engine/object/hold.h"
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
  Ref<SceneObject> levels;  // one button for each, from 1
  Ref<TextField> inputLevel;
  Hold stillness;
};

}  // namespace quill
