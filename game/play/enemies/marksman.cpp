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
#include "game/base/debug_drawable.h"
#include "game/play/enemies/lob.h"

namespace quill {

namespace {

constexpr double aimTolerance = 0.01;
constexpr double fastest = 70;                        // highest speed of a shot
constexpr double shortestMiss = 8, longestMiss = 15;  // distance by which a miss falls short of the postman

const Body& BodyOf(const TemplateName& shot) { return *Assets::Template(shot)->Prototype().Get<Body>(); }

void SetAim(const Marksman::Weapon& weapon, double aim) {
  weapon.anim.SetFloat("Aim", aim);
  weapon.anim.Advance(0);
}

}  // namespace

void Marksman::Describe(Type<Marksman>& type) {
  type.AddFields<&Marksman::minMissAngle, &Marksman::maxMissAngle, &Marksman::minAimAngle,
                 &Marksman::maxAimAngle, &Marksman::speedOfAiming, &Marksman::force>();
}

Routine Marksman::TakeAim(const Weapon& weapon, bool misses, double pace) {
  return Turn(weapon.anim, ChooseAimAngle(weapon, misses, Random::Value()), speedOfAiming * pace);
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

// Returns the aim closest to the preferred one at which the shot reaches its target.
double Marksman::ChooseAimAngle(const Weapon& weapon, bool misses, double chance) {
  constexpr double step = 0.05;
  shortBy = misses ? Lerp(longestMiss, shortestMiss, chance) : 0;
  const double liked =
      misses ? Lerp(minMissAngle, maxMissAngle, chance) : Lerp(minAimAngle, maxAimAngle, chance);
  if (force) return liked;
  const double now = weapon.anim.GetFloat("Aim");
  const auto getsThere = [&](double aim, bool avoidsObjects) {
    SetAim(weapon, aim);
    const Lob lob = Lob::AtPlayer(weapon.shot, weapon.muzzle.Position(), shortBy);
    return lob.IsClear(weapon.muzzle.Forward(), fastest, avoidsObjects);
  };
  std::optional<double> free;
  for (const bool avoidsObjects : {true, false})
    for (double off = 0; off < 1 && !free; off += step)
      for (const double aim : {std::min(liked + off, 1.0), std::max(liked - off, 0.0)})
        if (!free && getsThere(aim, avoidsObjects)) free = aim;
  SetAim(weapon, now);
  return free.value_or(liked);
}

double Marksman::Speed(const Weapon& weapon, Vec2 line) const {
  if (force) return *force / BodyOf(weapon.shot).Mass();
  const Lob lob = Lob::AtPlayer(weapon.shot, weapon.muzzle.Position(), shortBy);
  return std::min(lob.LaunchSpeedAlong(line), fastest);
}

double Marksman::Speed(const Weapon& weapon) const { return Speed(weapon, weapon.muzzle.Forward()); }

void Marksman::DrawDebug(Pencil& pencil, const Weapon& weapon) const {
  const Vec2 gravity = Physics::gravity * BodyOf(weapon.shot).GravityScale();
  const double now = weapon.anim.GetFloat("Aim");
  Marksman next = *this;
  for (const bool misses : {true, false})
    for (const double chance : {0.0, 1.0}) {
      SetAim(weapon, next.ChooseAimAngle(weapon, misses, chance));
      pencil.DrawFlight(weapon.muzzle.Position(), weapon.muzzle.Forward() * next.Speed(weapon), gravity,
                        misses ? Color{0, 1, 0} : Color{1, 0, 0});
    }
  SetAim(weapon, now);
}

void ThrowAim::Describe(Type<ThrowAim>& type) {
  type.AddFields<&ThrowAim::minMissForce, &ThrowAim::maxMissForce, &ThrowAim::minForce,
                 &ThrowAim::maxForce>();
}

Vec2 ThrowAim::Velocity(const TemplateName& thrown, Vec2 hand, Vec2 line, bool misses, double ahead) const {
  constexpr double step = 10, most = 60;  // degrees by which the throw may turn to avoid terrain
  constexpr double higher = 30;           // degrees; a miss is tossed higher
  const double chance = Random::Value();
  const auto& weakest = misses ? minMissForce : minForce;
  const auto& strongest = misses ? maxMissForce : maxForce;
  if (weakest && strongest) return line * Lerp(*weakest, *strongest, chance);
  const Lob lob = Lob::AtPlayer(thrown, hand, misses ? Lerp(shortestMiss, longestMiss, chance) : 0);
  const auto along = [&](Vec2 direction) {
    Lob free = lob;
    free.from += direction.Normalized() * ahead;
    return direction.Normalized() * std::min(free.LaunchSpeedAlong(direction), fastest);
  };
  const double up = line.x < 0 ? -1 : 1;
  const Vec2 liked = misses ? line.Rotated(up * higher) : line;
  for (double off = 0; off <= most; off += step)
    for (const double turn : {off, -off})
      if (const Vec2 direction = liked.Rotated(up * turn); lob.IsClear(direction, fastest, false))
        return along(direction);
  return along(liked);
}

}  // namespace quill
