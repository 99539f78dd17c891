#include "game/play/enemies/vehicles/armored_car.h"

#include <algorithm>
#include <cmath>

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/particle_system.h"
#include "engine/tween/tween.h"
#include "game/play/enemies/damaged_look.h"
#include "game/play/enemies/fly_apart.h"
#include "game/play/enemies/kick_back.h"
#include "game/play/enemies/weak_spot.h"
#include "game/play/enemies/wounds.h"
#include "game/ui/sound/hum.h"

namespace quill {

COMPONENT(ArmoredCar);

namespace {

constexpr double speed = 4;  // units per second
constexpr double turningTime = 1;
constexpr double highest = -31.5, lowest = -10;  // range of the gun's angle
constexpr double explodesAfter = 1.6, removedAfter = 8;

}  // namespace

void ArmoredCar::Describe(Type<ArmoredCar>& type) {
  type.InheritFrom<EnemyController>();
  type.AddFields<&ArmoredCar::minMoveDistance, &ArmoredCar::moveDistanceForward,
                 &ArmoredCar::moveDistanceBack, &ArmoredCar::moveDelay, &ArmoredCar::shootDelay,
                 &ArmoredCar::launch>();
  type.AddChildReferences<&ArmoredCar::gun, &ArmoredCar::cannon, &ArmoredCar::muzzle, &ArmoredCar::exhaust,
                          &ArmoredCar::engine, &ArmoredCar::exhaustSmoke, &ArmoredCar::engineDamageFX_1,
                          &ArmoredCar::engineDamageFX_2, &ArmoredCar::explosionFX, &ArmoredCar::shootFX>();
}

void ArmoredCar::Init() {
  EnemyController::Init();
  start = Object().Position().x;
  engine->Get<Animator>()->speed = 0;
}

void ArmoredCar::OnAlert() {
  constexpr double shake = 0.2, strength = 0.1, startingTime = 1;
  Tween::ShakePosition(*exhaust, shake, {.strength = {strength, strength}, .fadesOut = false}).Repeat();
  Animator& motor = *engine->Get<Animator>();
  Tween::Value(&motor, 0, 1, startingTime, [&motor](double pace) { motor.speed = pace; });
  exhaustSmoke->Play();
  PlaySound("Engine_Start"_sound);
  fight = StartWhileAlive(Fight());
}

// --- Driving and shooting

Routine ArmoredCar::Fight() {
  while (true) {
    Get<Hum>()->ChangeTo("Car_Engine_Work"_sound);
    co_await Seconds(moveDelay);
    Get<Hum>()->ChangeTo(moveForward ? "Car_Move_Forward"_sound : "Car_Move_Backward"_sound);
    const double to = ChooseNextStop(), distance = std::abs(to - Object().Position().x);
    co_await Tween::MoveX(Object(), to, distance / speed).With(Ease::InOutSine);
    Get<Hum>()->ChangeTo("Car_Engine_Work"_sound);
    Tween::KillAll(*gun);
    co_await Tween::TurnLocal(*gun, Random::Range(highest, lowest), turningTime);
    co_await Seconds(shootDelay);
    Shoot();
    Lower();
  }
}

// Alternates between left and right.
double ArmoredCar::ChooseNextStop() {
  const double side = std::exchange(moveForward, !moveForward) ? -1 : 1;
  const double nearest = Object().Position().x + side * minMoveDistance;
  const double farthest = start + side * (side < 0 ? moveDistanceForward : moveDistanceBack);
  return Random::Range(std::min(nearest, farthest), std::max(nearest, farthest));
}

void ArmoredCar::DrawDebug(Pencil& pencil) const {
  if (!IsInited) return;
  constexpr double height = 5;
  constexpr Color red{1, 0, 0, 0.1};
  const double ground = Object().Position().y;
  pencil.DrawFilledRect({{start - moveDistanceForward, ground}, {start, ground + height}}, red);
  pencil.DrawFilledRect({{start, ground}, {start + moveDistanceBack, ground + height}}, red);
}

void ArmoredCar::Shoot() {
  launch.ShootAlong(muzzle->Forward() * -1, muzzle->Position(), playerDamageMain, *this);
  KickBack(*cannon, 1.5, 0.2, 0.5);
  shootFX->Play();
  PlaySound("Strong_Cannon_Shot"_sound);
}

void ArmoredCar::Lower() { Tween::TurnLocal(*gun, 0, turningTime).After(moveDelay); }

// Stops the attack at any point.
void ArmoredCar::Halt() {
  fight.Stop();
  Tween::KillAll(Object());
  Tween::KillAll(*gun);
  Get<Hum>()->ChangeTo({});
}

// --- Hits

HitResult ArmoredCar::DamageEnemy(const DamageArgs& hit) {
  const bool counts = hit.AlwaysHitsWeakSpot() || ReachesSpot(*engine, hit);
  return counts ? EnemyController::DamageEnemy(hit) : HitResult::Stopped;
}

void ArmoredCar::Hurt(const DamageArgs&) {
  constexpr double racing = 2, calmsAfter = 1;
  engineDamageFX_1->Play();
  engineDamageFX_2->Play();
  ShowDamage(wounds->Health() == 1 ? Object() : engine->Object());
  PlaySound("Car_Damage"_sound);
  if (!isAlerted) return;
  Halt();
  Lower();
  Animator& motor = *engine->Get<Animator>();
  Tween::KillAll(motor.Object());
  Tween::Value(&motor, racing, 1, 0, [&motor](double pace) { motor.speed = pace; }).After(calmsAfter);
  motor.speed = racing;
  fight = StartWhileAlive(Fight());
}

void ArmoredCar::PlayDeath(const DamageArgs&) {
  Halt();
  exhaustSmoke->Stop();
  engineDamageFX_1->Play();
  Invoke(&ArmoredCar::Explode, explodesAfter);
  Object().Destroy(removedAfter);
  CountAsDead();
}

void ArmoredCar::Explode() {
  Tween::KillAll(*exhaust);
  explosionFX->Play();
  PlaySound("Car_Death"_sound);
  FlyApart(Object());
}

}  // namespace quill
