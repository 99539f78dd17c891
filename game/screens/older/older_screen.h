// What the older shop and the older inventory have in common: a slow way out.
#pragma once

#include "game/profile/save/storage.h"
#include "game/ui/panels/scene_menu.h"

namespace quill {

class OlderScreen : public SceneMenu {
 public:
  static constexpr Storage::Number newItems{"NewItems"};  // bought since he last saw the inventory

  void LoadScene(Scene scene) override;  // once the postman has walked off

  void OnStart() override;

 private:
  Routine Leave(Scene scene);
};

}  // namespace quill
