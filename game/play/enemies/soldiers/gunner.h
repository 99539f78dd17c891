// The gunner. He ducks behind two boards, which bear the first hit for him, comes up to aim, and fires.
#pragma once

#include "engine/object/hold.h"
#include "game/play/enemies/launch_force.h"
#include "game/play/enemies/soldier.h"

namespace quill {

class Gunner final : public Soldier {
 public:
  static void Describe(Type<Gunner>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void OnChildParticleHit(SceneObject& flames) override;
  void LooseFooting() override;
  void Jump() override;

 protected:
  void Init() override;
  Routine Attack() override;
  void DropWeapons() override;

 private:
  Routine TakeAim();
  void Shoot();
  void DamageShield();
  void StandFree() { braced = {}; }

  // --- Called by the clips
  void CheckShield();  // down behind it, or up without it
  void Reload();
  void ResetShoot();

  LaunchForce launch;
  double timeBeforeAim = 2.2, timeBeforeShoot = 1.2;

  Ref<SceneObject> shield, muzzle;
  bool isSquatted = false;
  Hold braced;            // behind his boards a blast doesn't push him
  double borneUntil = 0;  // what his boards met
};

// Flames on one of them are his, too.
class GunnersBoard final : public Component {
 public:
  void OnParticleHit(SceneObject& flames) override;
};

}  // namespace quill
