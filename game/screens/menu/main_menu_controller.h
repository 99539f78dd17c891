// The main menu: the postman at his campfire, and the buttons that lead to battle, shop and other modes.
#pragma once

#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "game/ui/panels/scene_menu.h"

namespace quill {

class MainMenuController final : public SceneMenu, public Singleton<MainMenuController> {
 public:
  static void Describe(Type<MainMenuController>& type);

  void LoadScene(Scene scene) override;  // waits until the postman has jumped out of view

  void OnStart() override;

 private:
  void OnMenuSwitched(bool shown) override;
  void Battle();
  Routine ShowButtons();
  void LeaveMenu(std::function<void()> loadScene);

  Ref<Button> battleBtn, shopBtn, gameModesBtn;
  Ref<SceneObject> shopExclamationMark, gameModesExclamationMark;
  Ref<SceneObject> hand;  // points at the battle button until the first level has been won
};

}  // namespace quill
