// Something that shots break and figures stand on. Hard knocks, hits and explosions wear it down, and once it
// has taken more than its material bears, it breaks: a whole piece gets a hole, what is left of one falls
// apart, and anything else fades away.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"
#include "game/play/structures/knocks.h"

namespace quill {

class Body;
class Explodable;

class Barricade : public Component, public IDamageable {
 public:
  double ReceivedDamage() const { return damageReceived; }
  void SetDamage(double damage);
  void AddDamage(double damage) { SetDamage(damageReceived + damage); }

  HitAnswer Damage(const DamageArgs& hit) override;
  // Breaks it there if it has taken more damage than it bears.
  virtual void CheckDamage(Vec2 position, double radius);
  // A piece that was held still falls if it rests on anything but ground.
  void CheckKinematic();

  // For what is left of a cut piece: the fragments part and crumble, and the group is gone.
  void FallApart();

  void OnCreate() override;
  void OnEnable() override;
  void OnContact(const Contact& contact) override;

 protected:
  virtual double LifePoints() const = 0;
  virtual bool WornByContacts() const { return true; }
  virtual bool SnapsInTwo() const { return false; }  // a whole piece, instead of getting a hole
  void TakeKnock(const Contact& contact);
  // An explosion tears a hole into a whole piece.
  virtual void TearHole(Vec2 position, double radius, const DamageArgs& blast);
  void Wear(double damage, Vec2 position, double radius);

  Ref<Body> rb;
  Ref<Explodable> explodable;

 private:
  HitAnswer TakeBlast(const DamageArgs& hit);
  void Break(Vec2 position, double radius);
  void FadeAway();
  Routine Disintegrate();
  void FindFooting();

  double damageReceived = 0;
  bool isKinematic = false;
  bool isFading = false;
  // For the next break.
  bool disableParticles = false;
  std::optional<ScorchType> scorch;
  Knocks knocks;
};

}  // namespace quill
