#include "game/play/shots/explosive_projectile.h"

#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"

namespace quill {

namespace {

constexpr double wakeTime = 3;  // seconds

}  // namespace

void ExplosiveProjectile::Describe(Type<ExplosiveProjectile>& type) {
  type.Inherit<Projectile>();
  type.Inherit<Explosion>();
  type.Field("impactSpawnPosition", &ExplosiveProjectile::impactSpawnPosition);
  type.Field("wake", &ExplosiveProjectile::wake);
  type.Field("remains", &ExplosiveProjectile::remains);
}

void ExplosiveProjectile::Explode(const Collider* other) {
  if (isExplosionSpanwed) return;
  isExplosionSpanwed = true;
  const Vec2 at = Object().Position();
  const Vec2 center = impactSpawnPosition ? impactSpawnPosition->Position() : at;
  Burst(center, other ? other->ClosestPoint(at) : at, killerType, bossDamage);
  LeaveWake();
  End();
}

void ExplosiveProjectile::LeaveWake() {
  if (!wake) return;
  wake->SetParent(nullptr);
  for (auto* each : wake->GetAllInChildren<ParticleSystem>()) each->Stop();
  if (remains) {
    remains->Object().SetAngle(0);
    remains->Play();
  }
  wake->Destroy(wakeTime);
}

}  // namespace quill
