// Whatever an enemy shoots, throws or spits at the postman: arrows, axes, balls of iron and of fire.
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

  virtual void Launch(Vec2 velocity) = 0;  // from where it stands

  bool HasLeftLevel(Vec2 at) const;
  bool IsOwn(const SceneObject& other) const;  // part of its shooter

  // Makes a shot from its template and launches it. Nothing when there is no such template.
  static SceneObject* Shoot(const TemplateName& shot, Vec2 from, Vec2 velocity, int damage, Component& owner,
                            double angle = 0);
  // A shot flies past these: its shooter, or the gun that it comes from.
  static void Pass(const SceneObject& shot, const SceneObject& whom);

 private:
  Vec2 muzzle;
};

}  // namespace quill
