// The gunner. It crouches behind two boards, which absorb the first hit, and stands up to aim and fire.
#pragma once

#include "engine/object/ref_counted_flag.h"
#include "game/play/enemies/lob_aim.h"
#include "game/play/enemies/soldier.h"

namespace quill {

class Gunner final : public Soldier {
 public:
  static void Describe(Type<Gunner>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;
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
  void StopBracing() { braced = {}; }

  // --- Called by the clips
  void CheckShield();  // crouches if it has a shield, else stands up
  void Reload();
  void ResetShoot();

  LobAim launch;
  double timeBeforeAim = 2.2, timeBeforeShoot = 1.2;

  Ref<SceneObject> shield, muzzle;
  bool isSquatted = false;
  ScopedHold braced;        // while the shield absorbs a hit, the blast doesn't push the gunner
  double absorbsUntil = 0;  // game time until which further hits are absorbed
};

// Forwards flames on a board of the shield to the gunner.
class GunnersBoard final : public Component {
 public:
  void OnParticleHit(SceneObject& flames) override;
};

}  // namespace quill
