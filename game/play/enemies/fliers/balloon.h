// The blown-up glove that carries a leftover through the air. Any hit pops it. Without him it flies away, and
// takes along what still hangs on it.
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

  Event<> lost;  // popped or torn off: it carries nobody any more

  void Setup(int color);
  void Explode();
  void LetGoBalloon();
  void TakeAlong(Body& limb);  // the one that it is tied to
  HitAnswer Damage(const DamageArgs& hit) override;

  void OnContact(const Contact& contact) override;
  void OnParticleHit(SceneObject&) override { Explode(); }

 private:
  std::vector<Ref<SceneObject>> colors;  // each with its "Burst"
  Ref<SceneObject> knot, bloodFx;
  Ref<Rope> rope;

  int color = 0;
  bool isExploded = false;
};

}  // namespace quill
