// An arrow that keeps burning in the postman or in the ground.
#pragma once

#include "game/play/shots/enemy/arrow_controller.h"

namespace quill {

class ParticleSystem;
class SortingGroup;

class FireArrowController final : public ArrowController {
 public:
  static void Describe(Type<FireArrowController>& type);

  double fireDamageDelay = 1;  // seconds between burns
  int fireDamage = 1;
  int damageTimes = 10;
  double burningTime = 5;  // seconds that it burns in the ground

 protected:
  void DamagePlayer(Collider& other) override;
  void GetParticle(SceneObject& ground) override;

 private:
  Routine Burn();
  void StopFire();

  Ref<ParticleSystem> fireParticle;
  Ref<SortingGroup> group;
};

}  // namespace quill
