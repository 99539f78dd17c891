// A thrown sword or axe: spins, sticks in ground, wood or a barrel, or hurts the player and stays on him.
#pragma once

#include <vector>

#include "engine/object/type.h"
#include "game/play/shots/enemy/sticking_weapon.h"

namespace quill {

class Body;
class Collider;

class SwordController final : public StickingWeapon {
 public:
  static void Describe(Type<SwordController>& type);

  int swordDamage = 10;
  Ref<Component> Owner;

  // It arrives after `collisionTime` with the right end first; 0 for a throw that will miss.
  void ThrowSword(double force, Vec2 direction, double collisionTime);
  void IgnoreCollisionsWith(const std::vector<Ref<Body>>& rbs);

  void OnCreate() override;
  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  void Strike(SceneObject& other);
  bool Holds() const override;

  Ref<Body> rb;
  Ref<Collider> coll;
  double angle = 0;  // degrees that it turns on its way to the target
  double missRotationAngles = 8;
  double rotationSpeed = 0;  // degrees a physics step
};

}  // namespace quill
