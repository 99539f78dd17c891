// The giant beet, with a front door as its shield. If the way to the postman is blocked, it throws axes.
#pragma once

#include "engine/assets/names.h"
#include "game/play/enemies/giants/guarded_giant.h"
#include "game/play/enemies/marksman.h"

namespace quill {

NAMED_ENUM(GiantGoal, Free, InPosition)

class OgreGretchin final : public GuardedGiant {
 public:
  static void Describe(Type<OgreGretchin>& type);

  void OnContact(const Contact& contact) override;
  void OnChildCollision(const Contact& contact) override;
  void ThrowWeapon() override;

 protected:
  void Hurt(const DamageArgs& hit) override;
  void PoisonDamage() override { ReceiveDamage({}); }  // the shield doesn't protect it from poison
  void PlayDeath(const DamageArgs& hit) override;

 private:
  void DropShieldAndSword();

  // --- Called by the clips
  void Walk() override;
  void BeginThrowAxe();
  void ThrowAxe();

  GiantGoal levelState = GiantGoal::Free;
  ThrowAim throwForce;  // direction and force with which the axes are thrown
  TemplateName swordPrefab, axePrefab;
  SoundName deathSound = "Giant_Death"_sound;

  bool isThrower = false;  // throws axes, because the way to the postman is blocked
  bool hasFallen = false;  // its dead body has landed
};

}  // namespace quill
