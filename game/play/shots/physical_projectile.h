// A heavy ball that does its damage by the speed of its impact. Fast, it kills and breaks; slow, it only
// rolls. Plain balls differ in their templates alone.
#pragma once

#include "engine/assets/names.h"
#include "game/play/shots/projectile.h"

namespace quill {

class PhysicalProjectile : public Projectile {
 public:
  static void Describe(Type<PhysicalProjectile>& type);

  int playerDamage = 60;
  double damageSpeed = 20;                       // above it, the ball harms figures
  double shake = 2;                              // of the view, at its first impact
  double speedMultiplierForConstructions = 0.5;  // structures break above this share of it
  SoundName hitSound = "Cannon_Ball_Hit"_sound;

  void ApplyBoost() override;
  bool IsAtWork() const override { return false; }  // it may rock on a raft for ever

  void OnFrame() override;
  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  // It strikes as hard as it is fast; true when it is thrown back. `at` is where it is then.
  bool Meet(const SceneObject& other, Vec2 at, Vec2 velocity, Vec2 normal);
  void LookAhead();
  void HitGround(const SceneObject& ground, Vec2 at);
  void FirstImpact();  // a push and a knock
  void SpareChain();   // its full weight would carry the links along
  void RegainMass();

  Ref<SceneObject> sprite;  // stays upright
  double fullMass = 0;      // while it spares a chain
  bool groundHit = false;
  bool hasCollided = false;
};

}  // namespace quill
