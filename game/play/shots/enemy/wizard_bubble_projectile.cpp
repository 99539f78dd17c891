#include "game/play/shots/enemy/wizard_bubble_projectile.h"

#include <vector>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/tween/tween.h"

namespace quill {

COMPONENT(WizardBubbleProjectile);

void WizardBubbleProjectile::Describe(Type<WizardBubbleProjectile>& type) {
  type.InheritFrom<EnemyFireball>();
  type.AddFields<&WizardBubbleProjectile::speed, &WizardBubbleProjectile::pathPoints,
                 &WizardBubbleProjectile::pathWidth>();
}

void WizardBubbleProjectile::SetTarget(Vec2 target) {
  const Vec2 from = Object().Position(), direction = (target - from).Normalized(),
             sideways = direction.Perpendicular();
  Body& body = *Get<Body>();
  body.SetKind(BodyType::Kinematic);
  // The tween moves the bubble. The velocity only tells shields that the bubble approaches.
  body.SetVelocity(direction * speed);
  std::vector<Vec2> path;
  for (int i = 1; i < pathPoints - 1; ++i) {
    const double side = Random::Range(0, 2) == 0 ? 1 : -1;
    path.push_back(Lerp(from, target, i / (pathPoints - 1.0)) +
                   sideways * (side * Random::Range(0.25, 0.5) * pathWidth));
  }
  path.push_back(target);
  Tween::Path(Object(), path, 0).AtSpeed(speed).With(Ease::Linear).Then([this] { Explode(); });
}

}  // namespace quill
