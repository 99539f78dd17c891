// What all beets in arms share: limbs that feel every hit, bones that lightning shows, legs that notice when
// they don't get on, and a death in which they fall to pieces.
#pragma once

#include <string>

#include "game/play/enemies/enemy_controller.h"

namespace quill {

class Body;
class Figure;

class LimbedEnemy : public EnemyController {
 public:
  static void Describe(Type<LimbedEnemy>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void OnChildTrigger(const Trigger& trigger) override;
  bool hasProtection = false;  // behind shields: only lightning, fire, poison and falls reach him

 protected:
  void Init() override;
  Parts BurningParts() const override;  // his limbs
  Parts Bones() override;

  // --- Death. Every limb becomes a body of its own, flung away from where the blow came from.
  void FallApart(const DamageArgs& hit);
  // Some don't stay in one piece after a blow. Whoever died of a fall lies there whole, until something
  // bursts beside him.
  void ComeApartOnce();
  virtual void ComeApart();  // bones do
  void Splash() const;       // leaves and juice
  // Turns the loose limbs about a point, as one.
  void Swing(Vec2 about, double degreesPerSecond);
  // A thing that he held goes its own way, and is gone some time later.
  static void Drop(SceneObject& thing, double mass, int order, double seconds);

  // --- On foot
  bool WalkOn(double speed);  // towards where he faces; false once something holds him up
  bool IsHeldUp() const;
  void GiveUp();  // there is no way on
  void Halt();
  void Face(double x);    // below zero: left
  double Facing() const;  // -1 or 1

  void MoveToLayer(int layer);                       // all limbs
  void SetLayer(int layer);                          // of all of him, his stand included
  bool IsKnockedDown(const Contact& contact) const;  // by a piece of a structure
  bool IsAllBones() const { return skeleton.empty(); }

  Ref<Figure> figure;

 private:
  void BecomeSomebody();
  void PutOnHat(const std::string& sprite);
  int PlaceInLine() const;
  const LimbedEnemy* WhoIsStuckAhead() const;
  void Fling(Vec2 from);

  SheetName skeleton;  // of his bones; none for those who are nothing else
  bool hasComeApart = false;
  double pace = 0;       // at which his legs carry him lately
  double heldUp = -0.5;  // seconds that he has walked without getting on; his first steps don't count
};

}  // namespace quill
