// A throwing star: sticks where it hits, waits for the rest of its volley, then all explode one after the
// other.
#pragma once

#include "game/play/shots/explosive_projectile.h"

namespace quill {

class ZodoziShuriken final : public ExplosiveProjectile {
 public:
  static void Describe(Type<ZodoziShuriken>& type);

  void OnStart() override;
  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  void StickIn(SceneObject& other);
  bool HasVolleyLanded() const;
  Routine Burst();

  Ref<SceneObject> Lit;      // replaces the normal look once it sticks
  Ref<SceneObject> host;     // the object in which it sticks
  Vec2 place;                // on `host`, in its local coordinates
  double rotationSpeed = 0;  // degrees per physics step
  double timeAlive = 0;      // seconds of flight
  bool hasCollided = false;
};

}  // namespace quill
