// A plasma ball. It bursts when something comes too near, and lightning strikes whoever it only flies past.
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
  void StrikeAt(Enemy& enemy);

  double damageRadius = 3;  // within which lightning strikes
  TemplateName electricityLine;
  std::vector<Ref<Enemy>> struck;
};

}  // namespace quill
