#include "game/play/enemies/marksman.h"

#include <algorithm>
#include <cmath>

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/base/sketched.h"
#include "game/play/player/player_dynamic_holder.h"

namespace quill {

namespace {

constexpr double aimTolerance = 0.01;
constexpr double leastArrowSpeed = 8, leastBallSpeed = 6;
constexpr double ballGravity = 29.4;

// An arrow flies from the bow to the player's head, not from feet to feet, and rises at 34 degrees.
constexpr Vec2 bowToHead{-1.8, 0.5};
constexpr double arrowRise = 0.68, arrowGravity = 14.34;

// From the player's feet.
Vec2 WayTo(Vec2 stand) {
  const PlayerDynamicHolder* player = PlayerDynamicHolder::Instance();
  return player ? stand - player->Object().Position() : Vec2{};
}

const Body& BodyOf(const TemplateName& shot) { return *Assets::Template(shot)->Prototype().Get<Body>(); }

}  // namespace

void Marksman::Describe(Type<Marksman>& type) {
  type.Fields<&Marksman::minMissAngle, &Marksman::maxMissAngle, &Marksman::minAimAngle,
              &Marksman::maxAimAngle, &Marksman::speedOfAiming, &Marksman::force>();
}

Routine Marksman::TakeAim(Ref<Animator> weapon, bool misses, double pace) const {
  return Turn(weapon,
              misses ? Random::Range(minMissAngle, maxMissAngle) : Random::Range(minAimAngle, maxAimAngle),
              speedOfAiming * pace);
}

Routine Marksman::Turn(Ref<Animator> weapon, double aim, double speed) {
  while (weapon) {
    const double now = weapon->GetFloat("Aim");
    if (std::abs(aim - now) <= aimTolerance) co_return;
    const double step = Time::Delta() * speed;
    weapon->SetFloat("Aim", now + std::clamp(aim - now, -step, step));
    co_await NextFrame();
  }
}

void Marksman::SketchArrows(Pencil& pencil, Animator& weapon, const SceneObject& muzzle,
                            const TemplateName& arrow, Vec2 stand) const {
  const Body& body = BodyOf(arrow);
  Sketch(pencil, weapon, muzzle, ArrowForce(stand, arrow) / body.Mass(), body.GravityScale());
}

void Marksman::SketchBalls(Pencil& pencil, Animator& weapon, const SceneObject& muzzle,
                           const TemplateName& ball, Vec2 stand) const {
  Sketch(pencil, weapon, muzzle, BallSpeed(stand, ball), BodyOf(ball).GravityScale());
}

void Marksman::Sketch(Pencil& pencil, Animator& weapon, const SceneObject& muzzle, double speed,
                      double gravity) const {
  constexpr Color hit{1, 0, 0}, miss{0, 1, 0};
  const auto pointTo = [&weapon](double aim) {
    weapon.SetFloat("Aim", aim);
    weapon.Advance(0);
  };
  const double now = weapon.GetFloat("Aim");
  for (const auto& [aim, color] :
       {std::pair(maxAimAngle, hit), {minAimAngle, hit}, {maxMissAngle, miss}, {minMissAngle, miss}}) {
    pointTo(aim);
    pencil.Flight(muzzle.Position(), muzzle.Forward() * speed, Physics::gravity * gravity, color);
  }
  pointTo(now);
}

void ThrowForce::Describe(Type<ThrowForce>& type) {
  type.Fields<&ThrowForce::minMissForce, &ThrowForce::maxMissForce, &ThrowForce::minForce,
              &ThrowForce::maxForce>();
}

double ThrowForce::Draw(bool misses) const {
  return misses ? Random::Range(minMissForce, maxMissForce) : Random::Range(minForce, maxForce);
}

double Marksman::ArrowForce(Vec2 stand, const TemplateName& arrow) const {
  if (force) return *force;
  const Vec2 way = WayTo(stand);
  const double distance = std::max(0.0, std::abs(way.x) + bowToHead.x), rise = distance * arrowRise;
  const double fall = std::max(rise / 3, rise + way.y + bowToHead.y);
  return BodyOf(arrow).Mass() *
         std::max(leastArrowSpeed, distance * std::sqrt(arrowGravity / std::max(1.0, fall)));
}

double Marksman::BallSpeed(Vec2 stand, const TemplateName& ball) const {
  if (force) return *force / BodyOf(ball).Mass();
  const Vec2 way = WayTo(stand);
  const double distance = std::abs(way.x);
  return std::max(leastBallSpeed, distance * std::sqrt(ballGravity / std::max(1.0, distance + way.y)));
}

}  // namespace quill
