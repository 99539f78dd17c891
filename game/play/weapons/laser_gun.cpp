#include "game/play/weapons/laser_gun.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/render/trail_renderer.h"
#include "engine/terrain/terrain.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/hits/alert.h"
#include "game/play/hits/damage_args.h"
#include "game/play/hits/shelter.h"
#include "game/play/level/level_events.h"
#include "game/play/shots/enemy/enemy_fireball.h"
#include "game/play/shots/explosive_projectile.h"
#include "game/play/view/camera_controller.h"
#include "game/profile/catalogue/game_item.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(LaserGun);

namespace {

constexpr int maxHits = 400;
constexpr double afterglow = 0.5;  // seconds

}  // namespace

void LaserGun::Describe(Type<LaserGun>& type) {
  type.InheritFrom<PlayerWeapon>();
  type.AddFields<&LaserGun::_groundStamp, &LaserGun::_projectileVfxPrefab, &LaserGun::_width,
                 &LaserGun::_physicsWidth, &LaserGun::_length, &LaserGun::_pushForce, &LaserGun::_flySpeed,
                 &LaserGun::_damage>();
}

void LaserGun::ShootProjectile(Vec2 direction, double, double) {
  Flash();
  SoundManager::PlayOnce(Weapon->shootSound);
  const Vec2 from = GetShootingPoint()->Position(), ahead = direction.Normalized();
  Start(&LaserGun::DoLaserAttack, Beam{from, ahead, Shelter::FreeDistance(from, ahead, _length)});
  fired.Raise(0);
  LevelEvents::shotFired.Raise(Weapon, nullptr);
  Shot.Raise(nullptr);
}

// Cuts the ground one frame before the damage, so that objects on it are already falling when they are hit.
Routine LaserGun::DoLaserAttack(Beam beam) {
  const Ref<SceneObject> head = Draw(beam);
  for (double flown = 0; flown < beam.length; flown += Time::Delta() * _flySpeed) {
    if (head) head->SetPosition(beam.from + beam.direction * flown);
    co_await NextFrame();
  }
  const Vec2 end = beam.from + beam.direction * beam.length;
  if (head) head->SetPosition(end);
  if (beam.length < _length) Shelter::ShowImpact(end);
  BeamFired.Raise(beam.from, end);
  Cut(beam);
  co_await NextFrame();
  DamageTargets(beam);
  Push(beam);
  AlertEnemies();
}

SceneObject* LaserGun::Draw(const Beam& beam) const {
  SceneObject* head =
      Assets::Instantiate(_projectileVfxPrefab, {.position = beam.from, .angle = beam.direction.Angle()});
  if (!head) return nullptr;
  head->SetActive(true);
  for (auto* each : head->GetAllInChildren<TrailRenderer>()) each->AddPoint(beam.from);
  head->Destroy(afterglow);
  return head;
}

void LaserGun::Cut(const Beam& beam) const {
  Terrain::ApplyStamp(_groundStamp, beam.Middle(), {beam.length, _width}, beam.direction.Angle(),
                      StampMode::Cut, ~0u);
  CameraController::ShakeCamera(4, 0.3);
}

// Hits solid objects, and those triggers that explosions hit too, such as stars, cables, fuses and bubbles,
// but not the trigger that marks a swordsman's reach. Also detonates shots in the air.
void LaserGun::DamageTargets(const Beam& beam) const {
  const std::uint32_t harmed = Layers::TouchedBy(Layer::impact);
  std::vector<Physics::Hit> buffer(maxHits);
  std::vector<const IDamageable*> damaged;
  for (const Physics::Hit& each :
       Physics::CastBoxAll(beam.from, {_physicsWidth, _physicsWidth}, beam.direction.Angle(), beam.direction,
                           beam.length, buffer)) {
    if (!each.collider) continue;
    if (auto* fire = each.Object().GetInParents<EnemyFireball>()) fire->Explode();
    if (auto* shot = each.Object().GetInParents<ExplosiveProjectile>()) shot->Explode(each.collider);
    if (each.collider->IsTrigger() && !(harmed & Layers::Mask(each.Object().Layer()))) continue;
    auto* target = each.Object().GetInParents<IDamageable>();
    if (!target || (std::ranges::count(damaged, target) > 0 && !target->TakesHitPerPart())) continue;
    damaged.push_back(target);
    // The origin lies just outside the target: weak spots only count hits from close by.
    Strike(*target, {.BalkDamage = _damage,
                     .Point = each.point,
                     .From = each.point - beam.direction,
                     .CustomData = Tags::LaserBeam});
  }
}

void LaserGun::Push(const Beam& beam) const {
  std::vector<Collider*> buffer(maxHits);
  for (const Collider* each : Physics::InBox(beam.Middle(), {beam.length, _physicsWidth},
                                             beam.direction.Angle(), buffer, {.triggers = false}))
    if (Body* body = each->AttachedBody(); body && body->Kind() == BodyType::Dynamic)
      body->AddImpulse(beam.direction * _pushForce);
}

}  // namespace quill
