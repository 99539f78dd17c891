// Base of structures that shots break and figures stand on. Impacts, hits and explosions add damage; when it
// exceeds the material's life points, the structure breaks. A whole piece gets a hole, the remains of a
// broken piece fall apart, and anything else fades out.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"
#include "game/play/structures/impact_effects.h"

namespace quill {

class Body;
class Explodable;

class Barricade : public Component, public IDamageable {
 public:
  double ReceivedDamage() const { return damageReceived; }
  void SetReceivedDamage(double damage);
  void AddDamage(double damage) { SetReceivedDamage(damageReceived + damage); }

  HitResult Damage(const DamageArgs& hit) override;
  // Breaks the structure at `position` if its damage exceeds its life points.
  virtual void CheckDamage(Vec2 position, double radius);
  // Makes a kinematic piece dynamic if it rests on anything but ground.
  void CheckKinematic();

  // Only for the remains of a broken piece: releases the fragments, which then crumble, and destroys this
  // object.
  void FallApart();

  void OnCreate() override;
  void OnEnable() override;
  void OnContact(const Contact& contact) override;

 protected:
  virtual double MaxLifePoints() const = 0;
  virtual bool IsDamagedByContacts() const { return true; }
  // True if a whole piece breaks in two halves instead of getting a hole.
  virtual bool BreaksInHalves() const { return false; }
  void TakeImpact(const Contact& contact);
  // Called when an explosion hits a whole piece.
  virtual void TearHole(Vec2 position, double radius, const DamageArgs& blast);
  void DamageOrBreak(double damage, Vec2 position, double radius);  // breaks once no life points are left

  Ref<Body> rb;
  Ref<Explodable> explodable;

 private:
  HitResult TakeBlast(const DamageArgs& hit);
  void Break(Vec2 position, double radius);
  void FadeAway();
  Routine Disintegrate();
  void FallUnlessOnGround();

  double damageReceived = 0;
  bool isKinematic = false;
  bool isFading = false;
  // Effects for the next break, set by the hit that causes it.
  bool disableParticles = false;
  std::optional<ScorchType> scorch;
  ImpactEffects impactEffects;
};

}  // namespace quill
