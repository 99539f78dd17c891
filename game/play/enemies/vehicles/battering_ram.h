// The battering ram: a cart that two enemies push at the player, safe behind its shields. It breaks without
// shields, base or pushers, at the player's feet, and its wheel breaks in a hole. The leftovers' meat hammer
// hangs on its roof beam: whatever comes down on that breaks all of it, and so do spikes from below.
#pragma once

#include "engine/object/type.h"
#include "game/play/enemies/roles.h"
#include "game/play/hits/damage_args.h"
#include "game/play/level/starts_with_level.h"
#include "game/play/structures/wood_barricade.h"

namespace quill {

class Animator;
class Body;
class EnemyController;
class Hum;
class Wounds;

class BatteringRam final : public StartsWithLevel, public IRam, public IDamageable {
 public:
  static void Describe(Type<BatteringRam>& type);

  void StartMoving() override;
  void StopMoving() override;

  HitAnswer Damage(const DamageArgs& hit) override;  // flies on when all of it gives way
  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  void Init() override;

 private:
  void Move();
  bool HasPushers() const;
  bool HasSunk() const;
  void SpreadFire() const;
  void LoseParts();
  bool IsFatal(const DamageArgs& hit) const;
  void Stop();  // for good
  void BreakWheel();
  void BreakRam();
  void Free(EnemyController* pusher, bool throwWeapon);
  void DropWheel(SceneObject* wheel);

  double speed = 3;
  bool hangsOnBeam = false;             // without it, all of it falls apart
  Ref<EnemyController> enemy1, enemy2;  // the first walks behind the front shield
  Ref<SceneObject> forwardPart, topPart, aftPart, basePart;
  Ref<SceneObject> forwardWheel, backWheel, holeChecker;
  Ref<SceneObject> bodyCollider;  // what the wreck lies on

  Ref<Body> rb;
  Ref<Animator> anim;
  Ref<Hum> rumble;
  Ref<Wounds> wounds;
  int lostParts = 0;
  double startingYPos = 0;  // of the hole checker
  bool isPushing = false, isBroken = false;
};

// A board of the meat hammer, which feels what strikes it.
class BatteringRamPart final : public WoodBarricade {
 public:
  HitAnswer Damage(const DamageArgs& hit) override;
};

}  // namespace quill
