#include "game/play/enemies/bosses/ranged_boss.h"

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/render/particle_system.h"
#include "game/base/physics2d.h"
#include "game/play/enemies/lob_aim.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/shots/enemy/wizard_bubble_projectile.h"

namespace quill {

void RangedBoss::Describe(Type<RangedBoss>& type) {
  type.InheritFrom<BossBase>();
  type.AddFields<&RangedBoss::shootCooldownMin, &RangedBoss::shootCooldownMax, &RangedBoss::shotsCountMin,
                 &RangedBoss::shotsCountMax, &RangedBoss::projectile, &RangedBoss::muzzle,
                 &RangedBoss::hitProbabilities, &RangedBoss::missAreas, &RangedBoss::preferredShotMagnitude,
                 &RangedBoss::fallbackShotFlyDuration, &RangedBoss::shootSound>();
  type.AddMethods<&RangedBoss::Shoot>();
}

double RangedBoss::RandomShotCooldown() const { return Random::Range(shootCooldownMin, shootCooldownMax); }

int RangedBoss::RandomShotsCount() const { return Random::Range(shotsCountMin, shotsCountMax + 1); }

void RangedBoss::Shoot() {
  if (isDead) return;
  const Vec2 target = Target();
  SceneObject* shot = Launch(CalculateVelocity(target));
  if (auto* bubble = shot ? shot->Get<WizardBubbleProjectile>() : nullptr) bubble->SetTarget(target);
}

SceneObject* RangedBoss::Launch(Vec2 velocity) {
  ParticleSystem::PlayAll(*muzzle);
  PlaySound(shootSound);
  return EnemyShot::Shoot(projectile, muzzle->Position(), velocity, playerDamageMain, *this);
}

bool RangedBoss::DoHitTarget() {
  if (hitProbabilities.empty()) return true;
  return Random::Value() * 100 < hitProbabilities[shots++ % hitProbabilities.size()];
}

Vec2 RangedBoss::Target() {
  constexpr int minMiss = 10, farthestMiss = 20;
  const Vec2 from = muzzle->Position(), player = from + LobAim::OffsetToPlayer(from);
  if (DoHitTarget()) return player;
  if (missAreas.empty())
    return player +
           Vec2{-Random::Range(minMiss, farthestMiss) * 1.0, Random::Range(minMiss, farthestMiss) * 1.0};
  const SceneObject& area = *RandomValue(missAreas);
  const Vec2 reach = area.WorldScale() / 2;
  return area.Position() + Vec2{Random::Range(-reach.x, reach.x), Random::Range(-reach.y, reach.y)};
}

Vec2 RangedBoss::CalculateVelocity(Vec2 to) const {
  const Vec2 from = muzzle->Position();
  const Vec2 gravity =
      Physics::gravity * Assets::Template(projectile)->Prototype().Get<Body>()->GravityScale();
  Vec2 velocity;
  if (!Physics2D::TryGetVelocity(from, to, preferredShotMagnitude, gravity, true, velocity))
    velocity = Physics2D::GetVelocity(from, to, fallbackShotFlyDuration, gravity);
  return velocity;
}

}  // namespace quill
