// Sticks where it hits, and explodes after a moment.
#pragma once

#include "game/play/shots/rockets/basic_rocket_controller.h"

namespace quill {

class AnnihilationGunProjectile final : public BasicRocketController {
 public:
  static void Describe(Type<AnnihilationGunProjectile>& type);
  void Explode(const Collider* other) override;

 private:
  Routine Charge();

  Ref<SceneObject> _prepareVfx;  // shown until it explodes
  bool _exploded = false;        // already set when the countdown starts
};

}  // namespace quill
