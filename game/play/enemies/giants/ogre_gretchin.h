// The giant among the beets, behind somebody's front door. Where the ground won't carry him, he throws axes.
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
  void PoisonDamage() override { ReceiveDamage({}); }  // his door doesn't keep it out
  void DieOf(const DamageArgs& hit) override;

 private:
  void DropShieldAndSword();

  // --- Called by the clips
  void Walk() override;
  void BeginThrowAxe();
  void ThrowAxe();

  GiantGoal levelState = GiantGoal::Free;
  ThrowForce throwForce;
  TemplateName swordPrefab, axePrefab;
  SoundName deathSound = "Giant_Death"_sound;

  bool isThrower = false;  // there is no way to the player
  bool hasFallen = false;  // dead, to the ground
};

}  // namespace quill
