#include "game/play/shots/rockets/annihilation_gun_projectile.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"

namespace quill {

COMPONENT(AnnihilationGunProjectile);

void AnnihilationGunProjectile::Describe(Type<AnnihilationGunProjectile>& type) {
  type.InheritFrom<BasicRocketController>();
  type.AddFields<&AnnihilationGunProjectile::_prepareVfx>();
}

void AnnihilationGunProjectile::Explode(const Collider*) {
  if (!std::exchange(_exploded, true)) Start(&AnnihilationGunProjectile::Charge);
}

Routine AnnihilationGunProjectile::Charge() {
  constexpr double chargeTime = 1.2;
  rb->SetKind(BodyType::Kinematic);
  rb->SetVelocity({});
  for (Collider* each : Object().GetAllInChildren<Collider>()) each->SetEnabled(false);
  if (_prepareVfx) _prepareVfx->SetActive(true);
  co_await Seconds(chargeTime);
  BasicRocketController::Explode(nullptr);
}

}  // namespace quill
