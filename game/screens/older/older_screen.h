// Base class of the older shop and the older inventory.
#pragma once

#include "game/profile/save/storage.h"
#include "game/ui/panels/scene_menu.h"

namespace quill {

class OlderScreen : public SceneMenu {
 public:
  static constexpr Storage::Number newItems{"NewItems"};  // bought since the player last opened the inventory

  void LoadScene(Scene scene) override;  // waits until the postman has walked off

  void OnStart() override;

 private:
  Routine Leave(Scene scene);
};

}  // namespace quill
