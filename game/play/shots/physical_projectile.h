// A heavy ball whose damage depends on its speed: a fast ball kills enemies and breaks structures, a slow one
// only rolls. Most kinds differ in their templates only.
#pragma once

#include "engine/assets/names.h"
#include "game/play/shots/projectile.h"

namespace quill {

class PhysicalProjectile : public Projectile {
 public:
  static void Describe(Type<PhysicalProjectile>& type);

  int playerDamage = 60;
  double damageSpeed = 20;                       // minimum speed to hurt enemies and the postman
  double shake = 2;                              // strength of the camera shake at the first impact
  double speedMultiplierForConstructions = 0.5;  // structures break at `damageSpeed` times this value
  SoundName hitSound = "Cannon_Ball_Hit"_sound;

  void ApplyBoost() override;
  // A ball may roll for minutes, for example on a raft, so the level doesn't wait for it.
  bool MayStillHit() const override { return false; }

  void OnFrame() override;
  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  // Hits `other` with a force that depends on the speed. `at` is the position of the ball at the impact. True
  // if the ball was thrown back.
  bool HitObject(const SceneObject& other, Vec2 at, Vec2 velocity, Vec2 normal);
  void HitEnemiesAhead();
  void HitGround(const SceneObject& ground, Vec2 at);
  void ShowFirstImpact();   // blast, sound and camera shake
  void LowerMassOnChain();  // lowers the ball's mass for a moment, so that it doesn't drag the chain along
  void RestoreMass();

  Ref<SceneObject> sprite;  // always upright
  double fullMass = 0;      // original mass while LowerMassOnChain is in effect, otherwise 0
  bool groundHit = false;
  bool hasCollided = false;
};

}  // namespace quill
