// The postman's limbs: they feel knocks, let things pass while he poses, and fall when he dies.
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

  HitAnswer Damage(const DamageArgs& hit) override;
  void ReceiveKnock(const Contact& contact);  // something solid hit a limb
  void ShowHit(Vec2 from) const;
  void SetSolid(bool solid);          // otherwise nothing can knock him over
  void LetPass(SceneObject* shot);    // which he has just fired
  void GoLimp(Vec2 fall, Vec2 from);  // with the speed that he had, away from the last blow

  void OnCreate() override;
  void OnPhysicsStep() override;

 private:
  Routine PassThrough(Ref<SceneObject> shot);
  void Ignore(const SceneObject& shot, bool ignored);
  void GetSoul();

  Ref<SceneObject> bloodSpawnPosition;
  double speedThresholdForDamage = 6;
  double damageMultiplier = 0.1;
  std::vector<Ref<Collider>> allBodyParts;
};

// On every limb: tells him what hits it.
class PlayerBodyPart final : public Component {
 public:
  void OnCreate() override;
  void OnContact(const Contact& contact) override;

 private:
  Ref<PlayerBody> parent;
};

}  // namespace quill
