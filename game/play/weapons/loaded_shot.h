// The next shot, visible in the launcher. Disappears when fired; a new one appears after a moment if there is
// ammunition left.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class PlayerWeapon;

class LoadedShot final : public Component {
 public:
  static void Describe(Type<LoadedShot>& type);

  int shot = 0;  // index within the volley
  // Optional: the part of the launcher's figure that shows the shot. Animation clips already make this part
  // disappear and return after each shot, so this component hides it only when no ammunition is left.
  Ref<SceneObject> part;

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void Leave(int number);

  Ref<PlayerWeapon> weapon;
  Vec2 fullScale;
  double readyAt = 0;  // game time at which the next shot appears
  bool isHidden = false;
};

}  // namespace quill
