// The main menu: the postman at his camp fire, the way into battle, and the settings.
#pragma once

#include "engine/object/one.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "game/ui/panels/scene_menu.h"

namespace quill {

class MainMenuController final : public SceneMenu, public One<MainMenuController> {
 public:
  static void Describe(Type<MainMenuController>& type);

  void LoadScene(Scene scene) override;  // once the postman has jumped out of the picture

  void OnStart() override;

 private:
  void OnMenuSwitched(bool shown) override;
  void Battle();
  Routine ShowButtons();
  void GoTo(std::function<void()> place);

  Ref<Button> battleBtn, shopBtn, gameModesBtn;
  Ref<SceneObject> shopExclamationMark, gameModesExclamationMark;
  Ref<SceneObject> hand;  // on the battle button, as long as no level is won
};

}  // namespace quill
