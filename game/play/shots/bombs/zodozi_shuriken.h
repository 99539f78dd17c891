// A throwing star: it sticks where it lands, waits for the others of its volley, and bursts in turn.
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
  bool HasEveryoneLanded() const;
  Routine Burst();

  Ref<SceneObject> Lit;  // how it looks once it sticks
  Ref<SceneObject> host;
  Vec2 place;                // on it
  double rotationSpeed = 0;  // degrees a physics step
  double timeAlive = 0;      // in flight
  bool hasCollided = false;
};

}  // namespace quill
