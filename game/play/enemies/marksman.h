// How a soldier aims a bow or a barrel: by the "Aim" of its animator, from 0, straight up, to 1. His template
// says which aims hit and which miss.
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
  static void Describe(Type<Marksman>& type);

  double minMissAngle = 0.2, maxMissAngle = 0.8;
  double minAimAngle = 0.2, maxAimAngle = 0.8;
  double speedOfAiming = 1 / 3.0;  // of the whole range, in a second
  std::optional<double> force;     // impulse of every shot, wherever the player stands

  // Ends when the weapon points where the shot shall go.
  Routine TakeAim(Ref<Animator> weapon, bool misses, double pace = 1) const;
  static Routine Turn(Ref<Animator> weapon, double aim, double speed);

  // The impulse of an arrow, or the speed of a ball, that carries it from a stand to the player at the aims
  // that hit. At the others it falls short of him.
  double ArrowForce(Vec2 stand, const TemplateName& arrow) const;
  double BallSpeed(Vec2 stand, const TemplateName& ball) const;

  // The ways of such shots: red at the aims that hit, green at those that miss.
  void SketchArrows(Pencil& pencil, Animator& weapon, const SceneObject& muzzle, const TemplateName& arrow,
                    Vec2 stand) const;
  void SketchBalls(Pencil& pencil, Animator& weapon, const SceneObject& muzzle, const TemplateName& ball,
                   Vec2 stand) const;

 private:
  void Sketch(Pencil& pencil, Animator& weapon, const SceneObject& muzzle, double speed,
              double gravity) const;
};

// How hard a soldier throws.
struct ThrowForce {
  static void Describe(Type<ThrowForce>& type);

  double minMissForce = 80, maxMissForce = 80;
  double minForce = 80, maxForce = 120;

  double Draw(bool misses) const;
};

}  // namespace quill
