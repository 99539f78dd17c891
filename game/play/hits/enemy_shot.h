// Base of everything that enemies shoot, throw or spit at the postman: arrows, axes, cannonballs, fireballs.
//
//   EnemyShot::Shoot(arrowPrefab, muzzle, velocity, playerDamageMain, *this);
#pragma once

#include "engine/assets/names.h"
#include "engine/data/vec2.h"
#include "engine/object/ref.h"

namespace quill {

class Component;
class SceneObject;

class EnemyShot {
 public:
  virtual ~EnemyShot() = default;

  int damage = 10;       // to the player
  Ref<Component> owner;  // the shooter

  virtual void Launch(Vec2 velocity) = 0;  // from its current position

  bool HasLeftLevel(Vec2 at) const;
  bool IsPartOfShooter(const SceneObject& other) const;

  // Creates a shot from its template and launches it. Null if the template is missing or isn't an EnemyShot.
  static SceneObject* Shoot(const TemplateName& shot, Vec2 from, Vec2 velocity, int damage, Component& owner,
                            double angle = 0);
  // Disables collisions between a shot and an object, such as its shooter or the gun that fired it.
  static void IgnoreCollisions(const SceneObject& shot, const SceneObject& whom);

 private:
  Vec2 muzzle;
};

}  // namespace quill
