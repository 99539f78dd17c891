#include "game/play/devices/power/turret_controller.h"

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/level/level_events.h"
#include "game/play/level/postman.h"
#include "game/play/shots/enemy/bullet_controller.h"
#include "game/play/shots/projectile.h"
#include "game/play/structures/explodable.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(TurretController);

namespace {

constexpr double listenDelay = 0.5;  // seconds during which alerts are ignored at the start
constexpr double aimTime = 0.5, restTime = 1;
constexpr double recoil = 0.4, recoilTime = 0.1;  // units, and seconds in each direction

}  // namespace

void TurretController::Describe(Type<TurretController>& type) {
  type.InheritFrom<PoweredDevice>();
  type.AddFields<&TurretController::minAngle, &TurretController::maxAngle, &TurretController::rotationSpeed,
                 &TurretController::bulletFlySpeed, &TurretController::deviationSize,
                 &TurretController::volleySize, &TurretController::delayBeforeAlert,
                 &TurretController::coolDown>();
  type.AddChildReferences<&TurretController::body, &TurretController::gun, &TurretController::shootingPoint,
                          &TurretController::redLight, &TurretController::shootFX>();
}

void TurretController::Init() {
  gunPlace = gun->LocalPosition();
  Invoke(&TurretController::AttachAlertListeners, listenDelay);
  Invoke(&TurretController::WakeUp, delayBeforeAlert);
}

// If the postman is dead, the turret sleeps until he is revived.
void TurretController::WakeUp() {
  if (Postman::Living()) Alert();
}

void TurretController::AttachAlertListeners() {
  LevelEvents::attackedCastleEvent.Add(this, &TurretController::Alert);
  LevelEvents::respawnPlayer.Add(this, &TurretController::Alert);
  LevelEvents::playerDied.Add(this, &TurretController::StopGuarding);
}

void TurretController::Alert() {
  if (!HasPower() || guard.Running()) return;
  SoundManager::PlayOnceAt(Object().Position(), "Turret_Alert"_sound);
  redLight->SetEnabled(true);
  guard = Start(&TurretController::Guard);
}

void TurretController::StopGuarding() { guard.Stop(); }

// --- Guarding

Routine TurretController::Guard() {
  for (;;) {
    for (double swept = 0; swept < coolDown || !SeesPlayer(); swept += Time::physicsStep) {
      RotateGun();
      co_await PhysicsStep();
    }
    co_await Seconds(aimTime);
    for (int i = 0; i < volleySize; ++i) {
      Shoot();
      co_await Seconds(2 * recoilTime);
    }
    co_await Seconds(restTime);
  }
}

void TurretController::RotateGun() {
  const double angle = SignedAngle(gun->LocalAngle());
  if (angle > maxAngle) increasingAngle = false;
  if (angle < minAngle) increasingAngle = true;
  gun->SetLocalAngle(angle + (increasingAngle ? rotationSpeed : -rotationSpeed));
}

// True if a bullet would reach the postman. Otherwise the turret would keep shooting at a hill or a barrel in
// front of him.
bool TurretController::SeesPlayer() const {
  constexpr double sight = 1000, bulletRadius = 0.3;
  Physics::Hit buffer[100];
  for (const Physics::Hit& each : Physics::CastCircleAll(
           shootingPoint->Position(), bulletRadius, -shootingPoint->Forward(), sight, buffer,
           {.layers = Layers::TouchedBy(Layer::enemyProjectile), .triggers = false}))
    if (const Tag tag = each.Object().tag; tag.IsOneOf({Tags::Player1, Tags::Ground, Tags::Barrel}))
      return tag == Tags::Player1;
  return false;
}

void TurretController::Shoot() {
  const Vec2 ahead = -shootingPoint->Forward();
  const double stray = deviationSize / 100;
  const Vec2 direction = ahead + Vec2{Random::Range(-stray, stray), Random::Range(-stray, stray)};
  if (const SceneObject* bullet = Assets::Instantiate(
          "TurretBullet"_template, {.position = shootingPoint->Position(), .angle = direction.Angle()})) {
    bullet->Get<BulletController>()->owner = this;
    bullet->Get<Body>()->SetVelocity(direction * bulletFlySpeed);
  }
  SoundManager::PlayOnceAt(Object().Position(), "Machine_Gun_Shot"_sound);
  shootFX->Play();
  const Vec2 back = gun->Parent()->ToLocal(gun->Position() - ahead * recoil);
  Sequence(this)
      .Append(Tween::MoveLocal(*gun, back, recoilTime))
      .Append(Tween::MoveLocal(*gun, gunPlace, recoilTime));
}

// --- Stopping

void TurretController::Deactivate() {
  PoweredDevice::Deactivate();
  guard.Stop();
  redLight->SetEnabled(false);
}

HitResult TurretController::Damage(const DamageArgs& hit) {
  if (!hit.BreaksDevices() || !body->ActiveSelf()) return HitResult::Ignored;
  DestroyTurret();
  return HitResult::Stopped;
}

void TurretController::OnContact(const Contact& contact) {
  constexpr double hardFall = 8;
  const bool isShot =
      contact.other && contact.other->GetInParents<Projectile>();  // shots call `Damage` themselves
  if (contact.speed > hardFall && !isShot) DestroyTurret();
}

void TurretController::DestroyTurret() {
  if (!body->ActiveSelf()) return;
  for (Explodable* each : body->GetAllInChildren<Explodable>())
    each->Explode(true, ScorchType::Random, false, false);
  body->SetActive(false);
  Get<Body>()->SetSimulated(false);  // otherwise the turret's remains would fall
  SoundManager::PlayOnceAt(Object().Position(), "Turret_Death"_sound);
  Deactivate();
}

}  // namespace quill
