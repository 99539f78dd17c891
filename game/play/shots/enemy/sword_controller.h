// A thrown sword or axe: spins, sticks in ground, wood or a barrel, or hurts the player and stays on him.
#pragma once

#include "engine/object/type.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/shots/sticking_weapon.h"

namespace quill {

class Body;
class Collider;

class SwordController final : public StickingWeapon, public EnemyShot {
 public:
  static void Describe(Type<SwordController>& type);

  void Launch(Vec2 velocity) override;

  void OnCreate() override;
  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  void Strike(SceneObject& other);
  bool Holds() const override;
  double FlightTime(Vec2 velocity) const;  // until it lands, 0 when it doesn't

  Ref<Body> rb;
  Ref<Collider> coll;
  double angle = 0;  // degrees that it turns on its way to the target
  double missRotationAngles = 8;
  double rotationSpeed = 0;  // degrees a physics step
};

}  // namespace quill
