// A thrown sword or axe: spins, and sticks in ground, wood, barrels or the postman.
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
  double FlightTime(Vec2 velocity) const;  // seconds until it lands; 0 if it leaves the level

  Ref<Body> rb;
  Ref<Collider> coll;
  double angle = 0;  // degrees that it turns until it lands
  double missRotationAngles = 8;
  double rotationSpeed = 0;  // degrees per physics step
};

}  // namespace quill
