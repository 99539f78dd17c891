#include "game/play/shots/balls/puffer_fish_controller.h"

#include <algorithm>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/play/level/enemy.h"
#include "game/play/shots/tap_trigger.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PufferFishController);

namespace {

constexpr double enemyDamageSpeed = 0.1;  // minimum speed to hurt enemies, when inflated
constexpr double playerDamageSpeed = 20;  // minimum speed to hurt the postman, when inflated
constexpr double breakingSpeed = 10;      // minimum speed to break structures, when inflated
constexpr double inflatedRadius = 2.6;
constexpr double swellTime = 0.25;
constexpr int flutters = 8;  // direction changes while it floats away
constexpr double flutterTime = 0.5, flutterHeight = 5, flutterWidth = 8;

}  // namespace

void PufferFishController::Describe(Type<PufferFishController>& type) {
  type.InheritFrom<PhysicalProjectile>();
  type.AddFields<&PufferFishController::explodeTime, &PufferFishController::small,
                 &PufferFishController::inflated, &PufferFishController::_deflateVfx>();
}

void PufferFishController::ApplyBoost() {
  PhysicalProjectile::ApplyBoost();
  inflatedMass *= 1 + boostPercent / 100;
}

void PufferFishController::OnCreate() {
  PhysicalProjectile::OnCreate();
  Get<TapTrigger>()->tapped.Add(this, &PufferFishController::Expand);
}

void PufferFishController::ShootDown() { isInflated ? Deflate() : End(); }

// Each enemy is hurt only once, however long the fish lies on it.
HitResult PufferFishController::StrikeUnlessJustStruck(const SceneObject& other, DamageArgs hit) {
  if (thisFrameSpeed <= playerDamageSpeed) hit.PlayerDamage = 0;
  const Collider* part = other.Get<Collider>();
  // Weak spots measure the distance to the hit. From the center of the inflated fish, it would be too large.
  if (isInflated && part) hit.From = part->ClosestPoint(hit.From);
  const auto* enemy = other.GetInParents<Enemy>();
  if (std::ranges::find(survivors, enemy) != survivors.end()) hit.BossDamage = hit.PlayerDamage = 0;
  const int health = enemy ? enemy->Health() : 0;
  const HitResult answer = PhysicalProjectile::StrikeUnlessJustStruck(other, hit);
  if (enemy && enemy->Health() < health) survivors.push_back(enemy);
  return answer;
}

void PufferFishController::Expand() {
  isInflated = true;
  inflatingStarted.Raise();
  SoundManager::PlayOnce("FishInflate"_sound);
  small->SetActive(false);
  inflated->SetActive(true);
  const Vec2 size = inflated->LocalScale();
  inflated->SetLocalScale(size * 0.2);
  Tween::Scale(*inflated, size, swellTime).With(Ease::OutBack);
  // Grows gradually. If the fish grew at once, objects above it would press it through the ground.
  Tween::Value(this, Get<CircleCollider>()->Radius(), inflatedRadius, swellTime,
               [this](double radius) { Swell(radius); });
  rb->SetMass(inflatedMass);
  damageSpeed = enemyDamageSpeed;
  speedMultiplierForConstructions = breakingSpeed / enemyDamageSpeed;
  Invoke(&PufferFishController::Deflate, explodeTime);
}

void PufferFishController::Swell(double radius) {
  for (CircleCollider* each : Object().GetAllInChildren<CircleCollider>())
    if (each->Object().tag == Object().tag) each->SetRadius(radius);  // skips the pet cat's star collector
}

void PufferFishController::Deflate() {
  if (!std::exchange(isInflated, false)) return;
  MarkAsOver();
  SoundManager::PlayOnce("FishDeflate"_sound);
  rb->SetVelocity({});  // so that the fish hurts nothing while it floats away
  rb->SetSimulated(false);
  _deflateVfx->SetActive(true);
  Start(&PufferFishController::FloatAway);
}

// Flutters upwards like a balloon that loses its air.
Routine PufferFishController::FloatAway() {
  Tween::Scale(Object(), {}, flutters * flutterTime);
  for (int i = 0; i < flutters; ++i) {
    const Vec2 offset{Random::cosmetic.Range(-flutterWidth, flutterWidth), flutterHeight};
    Tween::TurnBy(Object(), Random::cosmetic.Range(-180.0, 180.0), flutterTime);
    co_await Tween::Move(Object(), Object().Position() + offset, flutterTime).With(Ease::InOutSine);
  }
  End();
}

}  // namespace quill
