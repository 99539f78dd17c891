// The postman's limbs: they receive hits and impacts, and turn into a ragdoll when he dies.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Collider;

class PlayerBody final : public Component, public IDamageable {
 public:
  static void Describe(Type<PlayerBody>& type);

  HitResult Damage(const DamageArgs& hit) override;
  void ReceiveImpact(const Contact& contact);  // called when something solid hits a limb
  void ShowHit(Vec2 from) const;
  void SetSolid(bool solid);  // if false, nothing can knock the postman over
  // Disables collisions with a shot that the postman has just fired, for `shooterGraceTime`.
  void LetPass(SceneObject* shot);
  void BecomeRagdoll(Vec2 fall, Vec2 from);  // ragdoll with the speed `fall`, pushed away from the last hit

  void OnCreate() override;
  void OnPhysicsStep() override;

 private:
  Routine IgnoreForGraceTime(Ref<SceneObject> shot);
  void IgnoreShot(const SceneObject& shot, bool ignored);
  void GetSoul();

  Ref<SceneObject> bloodSpawnPosition;
  double speedThresholdForDamage = 6;
  double damageMultiplier = 0.1;
  std::vector<Ref<Collider>> allBodyParts;
};

// Added to every limb: forwards its contacts to PlayerBody.
class PlayerBodyPart final : public Component {
 public:
  void OnCreate() override;
  void OnContact(const Contact& contact) override;

 private:
  Ref<PlayerBody> parent;
};

}  // namespace quill
