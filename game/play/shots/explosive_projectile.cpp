#include "game/play/shots/explosive_projectile.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "game/base/tags.h"
#include "game/play/hits/shockwave.h"
#include "game/play/shots/sticking_weapon.h"

namespace quill {

namespace {

constexpr double wakeTime = 3;  // seconds

}  // namespace

void ExplosiveProjectile::Describe(Type<ExplosiveProjectile>& type) {
  type.InheritFrom<Projectile>();
  type.InheritFrom<Explosion>();
  type.AddFields<&ExplosiveProjectile::impactSpawnPosition, &ExplosiveProjectile::leaves,
                 &ExplosiveProjectile::spray, &ExplosiveProjectile::wake, &ExplosiveProjectile::remains>();
}

void ExplosiveProjectile::ApplyBoost() {
  Boost(boostPercent);
  boost += boostPercent / 100;
}

// Whether the shot explodes on contact with an object. Objects of a level always have a parent; those without
// one are loose and ignored, as are other shots and weapons that stick in something.
bool ExplosiveProjectile::CountsAsTarget(const SceneObject& other) {
  return !other.GetInParents<Projectile>() && !other.GetInParents<StickingWeapon>() &&
         !other.tag.IsOneOf({Tags::Star, Tags::ShieldGen, Tags::Cable, Tags::Fan}) && other.Parent();
}

void ExplosiveProjectile::SlowReturn() {
  constexpr double fastest = 0.5;  // to the left, where the postman stands
  const Vec2 now = rb->Velocity();
  if (now.x < -fastest) rb->SetVelocity({-fastest, now.y});
}

void ExplosiveProjectile::Explode(const Collider* other) {
  if (std::exchange(isExplosionSpanwed, true)) return;
  const Vec2 at = Object().Position(), ahead = FromAngle(Object().Angle());
  const Vec2 center = impactSpawnPosition ? impactSpawnPosition->Position() : at;
  const Vec2 contact = other ? other->ClosestPoint(at) : at;
  Burst(center, contact, Object().Angle());
  if (SceneObject* left = Assets::Instantiate(leaves, {.position = center})) {
    left->SetLocalScale(left->LocalScale() * boost);
    if (auto* wave = left->Get<Shockwave>()) wave->killerBlastRadius *= boost;
    if (auto* burst = left->Get<Explosion>()) burst->Boost(100 * (boost - 1));
    left->SetActive(true);
  }
  spray.Launch(center, ahead, contact == at ? ahead * -1 : at - contact);
  LeaveSmokeBehind();
  End();
}

void ExplosiveProjectile::LeaveSmokeBehind() {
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
