// A plasma ball. Explodes on contact. Enemies that it passes closely are struck by lightning.
#pragma once

#include <vector>

#include "game/play/shots/rockets/basic_rocket_controller.h"

namespace quill {

class Enemy;

class DoomProjectile final : public BasicRocketController {
 public:
  static void Describe(Type<DoomProjectile>& type);
  void OnPhysicsStep() override;

 private:
  void StrikeWithLightning(Enemy& enemy);

  double damageRadius = 3;  // range of the lightning
  TemplateName electricityLine;
  std::vector<Ref<Enemy>> struck;
};

}  // namespace quill
