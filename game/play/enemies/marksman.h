// How a soldier aims a bow or a barrel. His template says how he likes to hold it where he hits, and where he
// misses; when earth or rock is in the way, he holds it as that lets him.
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
  // The "Aim" of its animator turns it, from 0, straight up, to 1, as flat as it goes.
  struct Weapon {
    Animator& anim;
    const SceneObject& muzzle;
    const TemplateName& shot;
  };

  static void Describe(Type<Marksman>& type);

  double minMissAngle = 0.2, maxMissAngle = 0.8;
  double minAimAngle = 0.2, maxAimAngle = 0.8;
  double speedOfAiming = 1 / 3.0;  // of the whole range, in a second
  std::optional<double> force;     // impulse of every shot, whatever stands there

  // Ends when the weapon points where the shot shall go.
  Routine TakeAim(const Weapon& weapon, bool misses, double pace = 1);
  static Routine Turn(Ref<Animator> weapon, double aim, double speed);

  // Of a shot along the line, else along the muzzle, so that it comes down on the player, or beside him if it
  // is to miss.
  double Speed(const Weapon& weapon, Vec2 line) const;
  double Speed(const Weapon& weapon) const;

  void Sketch(Pencil& pencil, const Weapon& weapon) const;  // ways of shots: red hits, green misses

 private:
  double ChooseAim(const Weapon& weapon, bool misses, double chance);

  double shortBy = 0;  // by which the next shot misses
};

// How hard a soldier throws: as it takes, unless his level says it.
struct ThrowForce {
  static void Describe(Type<ThrowForce>& type);

  std::optional<double> minMissForce, maxMissForce;
  std::optional<double> minForce, maxForce;

  // `line` is how he likes to throw; times the forces of his level it gives the velocity. Where earth or rock
  // is in the way, he throws past it. What he throws sets out `ahead` of his hand, on its way.
  Vec2 Velocity(const TemplateName& thrown, Vec2 hand, Vec2 line, bool misses, double ahead = 0) const;
};

}  // namespace quill
