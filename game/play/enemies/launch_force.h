// Shots in arcs: how hard to shoot along a line so that the shot comes down on the player. A table tells how
// likely each shot since the alert is to hit; the others fall short or go too far. A field of whoever lobs.
#pragma once

#include <optional>
#include <vector>

#include "engine/assets/names.h"
#include "engine/data/vec2.h"
#include "engine/object/type.h"

namespace quill {

class Component;
class Pencil;
class SceneObject;

struct LaunchForce {
  enum class Landing { ByChance, OnTarget, Beside, Short, Far };

  static void Describe(Type<LaunchForce>& type);

  TemplateName projectile;
  double projectileSize = 1;
  double sizeOfShootingParabola = 25;  // height above the player at which he likes to aim

  double maxShootingForce = 60;
  double projectileGravScale = 1;          // gravityScale of the shot's template, or his shots fall short
  std::vector<int> hitProbabilities{100};  // in percent, shot by shot; the last one stays
  double accuracyError = 1;                // of a shot that hits
  double missVariantionPositive = 4, missVariantionNegative = -4;  // by how much a miss may be off
  bool isFlat = false;                                             // a miss is always off by all of that

  int shotCount = 1;      // number of the next shot
  int volleyAmmount = 1;  // shots in the next volley

  // Makes a shot and lobs it at the player. Nothing when he is not there.
  SceneObject* Shoot(Vec2 muzzle, int damage, Component& owner, Landing landing = Landing::ByChance);
  // The same out of a barrel that points along a line already.
  SceneObject* ShootAlong(Vec2 line, Vec2 muzzle, int damage, Component& owner,
                          Landing landing = Landing::ByChance);
  // One, two, three shots in turn. Only the first of them may hit; the others fence the player in.
  void ShootVolley(Vec2 muzzle, int damage, Component& owner);
  static Vec2 WayToPlayer(Vec2 from);  // to his chest; zero when he is not there
  // The height at which earth and rock let him aim.
  double FreeArc(Vec2 muzzle, Landing landing = Landing::OnTarget) const;
  Landing DrawLanding();  // of a shot by chance, for those who fire several at once; it counts

  // `way` leads from the muzzle to the target. A shot left to chance counts.
  double CalculateForce(Vec2 way, Vec2 direction, Landing landing = Landing::ByChance);

  void Sketch(Pencil& pencil, Vec2 muzzle, double arc) const;  // of a shot that hits, at such a height

 private:
  double ExactForce(Vec2 way, Vec2 line) const;
  double ForceBeyond(Vec2 way, Vec2 line) const;
  std::optional<double> ForceBefore(Vec2 way, Vec2 line) const;
  bool DoHitTarget();
};

}  // namespace quill
