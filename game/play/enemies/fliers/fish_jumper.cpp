#include "game/play/enemies/fliers/fish_jumper.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/base/physics2d.h"
#include "game/play/level/level_events.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(FishJumper);

void FishJumper::Describe(Type<FishJumper>& type) {
  type.AddFields<&FishJumper::_jumHeight, &FishJumper::_jumpRate, &FishJumper::_speed,
                 &FishJumper::_deathParticles>();
}

void FishJumper::Init() {
  LevelEvents::inPosition.Add(this, &FishJumper::StartLeaping);
  LevelEvents::attackedCastleEvent.Add(this, &FishJumper::StartLeaping);
}

void FishJumper::StartLeaping() {
  if (!leaps.Running()) leaps = Start(&FishJumper::Logic);
}

Routine FishJumper::Logic() {
  constexpr double longestFall = 3;  // seconds; after that it must be lying on something
  Body& body = *Get<Body>();
  const Vec2 home = Object().Position(), top = _jumHeight->Position();
  const double rise = Distance(home, top) / _speed;
  const Vec2 leap = Physics2D::GetVelocity(home, top, rise, Physics::gravity * body.GravityScale());
  Object().SetLocalScale({1, top.x < home.x ? -1.0 : 1.0});
  for (;;) {
    isTumbling = false;
    body.SetKind(BodyType::Dynamic);
    body.SetVelocity(leap);
    body.SetAngularVelocity(0);
    co_await Seconds(rise);
    for (double left = longestFall; Object().Position().y > home.y; left -= Time::Delta()) {
      if (left <= 0) Die();
      co_await NextFrame();
    }
    body.SetKind(BodyType::Kinematic);
    body.SetVelocity({});
    body.SetAngularVelocity(0);
    Object().SetPosition(home);
    Tween::Turn(Object(), AngleInFlight(leap), _jumpRate / 2);
    co_await Seconds(_jumpRate);
  }
}

bool FishJumper::IsLeaping() const { return Get<Body>()->Kind() == BodyType::Dynamic; }

// The fish points in the direction in which it flies. If it leaps straight up, it turns over at the top as if
// it flew a narrow arc.
double FishJumper::AngleInFlight(Vec2 velocity) const {
  constexpr double narrowest = 3;  // horizontal speed
  const double side = Object().LocalScale().y;
  return Vec2{side * std::max(std::abs(velocity.x), narrowest), velocity.y}.Angle();
}

void FishJumper::OnPhysicsStep() {
  if (IsLeaping() && !isTumbling) Object().SetAngle(AngleInFlight(Get<Body>()->Velocity()));
}

void FishJumper::OnTrigger(const Trigger& trigger) {
  if (IsLeaping() && trigger.other && trigger.other->Get<Water>())
    SoundManager::PlayOnceAt(Object().Position(), "FishEnterWater"_sound);
}

void FishJumper::OnTriggerExit(const Trigger& trigger) {
  Water* water = IsLeaping() && trigger.other ? trigger.other->Get<Water>() : nullptr;
  if (!water) return;
  const double x = Object().Position().x;
  water->SpawnSplashAt({x, water->SurfaceYAt(x)});
  SoundManager::PlayOnceAt(Object().Position(), "FishExitWater"_sound);
}

HitResult FishJumper::Damage(const DamageArgs& hit) {
  if (hit.BossDamage == 0) return HitResult::Ignored;
  Die();
  return HitResult::Stopped;
}

void FishJumper::Die() {
  Assets::Instantiate(_deathParticles, {.position = Object().Position()});
  Object().Destroy();
}

}  // namespace quill
