// The battering ram: a cart that two enemies push toward the postman, protected by its shields. It breaks
// when it has lost both shields, its base or its pushers, and when it reaches the postman. In a hole it loses
// its wheel. The variant with a meat hammer hanging from the roof beam also breaks when something strikes
// that beam, or spikes strike from below.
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

  HitResult Damage(const DamageArgs& hit) override;  // `FliesOn` if the whole ram breaks
  void OnPhysicsStep() override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  void Init() override;

 private:
  void Move();
  bool HasPushers() const;
  bool IsStuck() const;
  void SpreadFire() const;
  void TakeDamageForLostParts();
  bool IsFatal(const DamageArgs& hit) const;
  void Stop();  // permanently
  void BreakWheel();
  void BreakRam();
  void Free(EnemyController* pusher, bool throwWeapon);
  void DropWheel(SceneObject* wheel);

  double speed = 3;
  bool hangsOnBeam = false;             // losing the beam destroys the whole ram
  Ref<EnemyController> enemy1, enemy2;  // `enemy1` walks behind the front shield
  Ref<SceneObject> forwardPart, topPart, aftPart, basePart;
  Ref<SceneObject> forwardWheel, backWheel, holeChecker;
  Ref<SceneObject> bodyCollider;  // the wreck rests on this object

  Ref<Body> rb;
  Ref<Animator> anim;
  Ref<Hum> rumble;
  Ref<Wounds> wounds;  // the ram's health
  int lostParts = 0;
  double startingYPos = 0;  // of `holeChecker`
  bool isPushing = false, isBroken = false;
};

// A wooden part of the battering ram. A hit on this part may destroy the whole ram.
class BatteringRamPart final : public WoodBarricade {
 public:
  HitResult Damage(const DamageArgs& hit) override;
};

}  // namespace quill
