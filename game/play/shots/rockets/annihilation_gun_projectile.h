// It sticks where it strikes, thinks it over, and then bursts.
#pragma once

#include "game/play/shots/rockets/basic_rocket_controller.h"

namespace quill {

class AnnihilationGunProjectile final : public BasicRocketController {
 public:
  static void Describe(Type<AnnihilationGunProjectile>& type);
  void Explode(const Collider* other) override;

 private:
  Routine Charge();

  Ref<SceneObject> _prepareVfx;  // shown meanwhile
  bool _exploded = false;        // or about to
};

}  // namespace quill
