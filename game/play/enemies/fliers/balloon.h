// The inflated glove that carries a `ZombieFlyer`. Any hit pops it. When the zombie dies, the balloon flies
// away with the limb that is still tied to it, if any.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Body;
class Rope;

class Balloon final : public Component, public IDamageable {
 public:
  static void Describe(Type<Balloon>& type);

  Event<> lost;  // raised when it has popped or was torn off

  void Setup(int color);
  void Explode();
  void LetGoBalloon();
  void TieLimb(Body& limb);
  HitResult Damage(const DamageArgs& hit) override;

  void OnContact(const Contact& contact) override;
  void OnParticleHit(SceneObject&) override { Explode(); }

 private:
  std::vector<Ref<SceneObject>> colors;  // one object for each color, with a child "Burst"
  Ref<SceneObject> knot, bloodFx;
  Ref<Rope> rope;

  int color = 0;
  bool isExploded = false;
  bool isLimbTied = false;
};

}  // namespace quill
