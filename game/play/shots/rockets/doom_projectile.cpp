#include "game/play/shots/rockets/doom_projectile.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "game/play/effects/lightning_bolt_controller.h"
#include "game/play/level/enemy.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(DoomProjectile);

void DoomProjectile::Describe(Type<DoomProjectile>& type) {
  type.InheritFrom<BasicRocketController>();
  type.AddFields<&DoomProjectile::damageRadius, &DoomProjectile::electricityLine>();
}

// Strikes only enemies behind it: those ahead may still be hit by the explosion, which does more damage.
void DoomProjectile::OnPhysicsStep() {
  BasicRocketController::OnPhysicsStep();
  const Vec2 at = Object().Position();
  Collider* found[50];
  for (const Collider* each :
       Physics::InCircle(at, damageRadius, found, {.layers = Layers::TouchedBy(Object().Layer())})) {
    auto* enemy = each->Object().GetInParents<Enemy>();
    if (enemy && !enemy->isDead && Dot(enemy->Middle() - at, rb->Velocity()) < 0 &&
        std::ranges::count(struck, enemy) == 0)
      StrikeWithLightning(*enemy);
  }
}

void DoomProjectile::StrikeWithLightning(Enemy& enemy) {
  struck.emplace_back(enemy);
  const Vec2 at = Object().Position();
  if (Strike(enemy.Object(), {.Point = enemy.Middle(), .From = at, .Bones = SkeletonType::Green}) ==
      HitResult::Ignored)
    return;
  SceneObject& start = SceneObject::Create("Start", &Object());
  SceneObject& end = SceneObject::Create("End", enemy.CenterOfBody.Get());
  start.SetPosition(at);
  end.SetPosition(enemy.Middle());
  Assets::Instantiate(electricityLine)->Get<LightningBoltController>()->Init(start, end);
  SoundManager::PlayOnceAt(at, "PlasmaStrike"_sound);
}

}  // namespace quill
