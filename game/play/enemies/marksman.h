// How a soldier aims a bow or a gun. Soldiers first miss on purpose: the template sets the preferred angles
// for hits and for misses. If terrain is in the way, the soldier takes the closest angle that clears it.
#pragma once

#include <optional>

#include "engine/assets/names.h"
#include "engine/data/vec2.h"
#include "engine/object/type.h"
#include "engine/time/routine.h"

namespace quill {

class Animator;
class Pencil;
class SceneObject;

struct Marksman {
  // The animator's "Aim" parameter turns the weapon, from 0 (straight up) to 1 (as flat as possible).
  struct Weapon {
    Animator& anim;
    const SceneObject& muzzle;
    const TemplateName& shot;
  };

  static void Describe(Type<Marksman>& type);

  double minMissAngle = 0.2, maxMissAngle = 0.8;
  double minAimAngle = 0.2, maxAimAngle = 0.8;
  double speedOfAiming = 1 / 3.0;  // share of the whole range per second
  std::optional<double> force;     // fixed impulse for every shot; obstacles are ignored

  // Turns the weapon, and ends when it points in the right direction. `pace` multiplies the speed.
  Routine TakeAim(const Weapon& weapon, bool misses, double pace = 1);
  static Routine Turn(Ref<Animator> weapon, double aim, double speed);

  // The launch speed along `line`, by default along the muzzle. The shot lands on the postman or, if
  // `TakeAim` was told to miss, in front of him.
  double Speed(const Weapon& weapon, Vec2 line) const;
  double Speed(const Weapon& weapon) const;

  void DrawDebug(Pencil& pencil, const Weapon& weapon) const;  // debug drawing: hits red, misses green

 private:
  double ChooseAimAngle(const Weapon& weapon, bool misses, double chance);

  double shortBy = 0;  // distance by which the next shot falls short
};

// How hard a soldier throws: as hard as needed, unless the level sets the forces.
struct ThrowAim {
  static void Describe(Type<ThrowAim>& type);

  std::optional<double> minMissForce, maxMissForce;
  std::optional<double> minForce, maxForce;

  // The launch velocity. If the level sets forces, this is `line` times a random force in their range.
  // Otherwise, `line` is the preferred direction, and another one is used if terrain is in the way. The
  // object starts `ahead` units in front of the hand.
  Vec2 Velocity(const TemplateName& thrown, Vec2 hand, Vec2 line, bool misses, double ahead = 0) const;
};

}  // namespace quill
