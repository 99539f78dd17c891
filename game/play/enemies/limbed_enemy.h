// Base class of enemies with a jointed figure: limbs that register hits, bones that lightning reveals,
// walking that notices obstacles, and a death in which the limbs come loose.
#pragma once

#include <string>

#include "game/play/enemies/enemy_controller.h"

namespace quill {

class Body;
class Figure;

class LimbedEnemy : public EnemyController {
 public:
  static void Describe(Type<LimbedEnemy>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;
  void OnChildTrigger(const Trigger& trigger) override;
  bool hasProtection = false;  // behind shields: only lightning, fire, poison and falls harm it

 protected:
  void Init() override;
  Parts PartsForParticles() const override;  // the limbs
  Parts Bones() override;

  // --- Death: every limb becomes a free body and is thrown away from the hit.
  void PlayRagdollDeath(const DamageArgs& hit);
  // Calls `ComeApart` once. An enemy killed by a fall stays whole until something explodes next to it.
  void ComeApartOnce();
  virtual void ComeApart();  // by default, only skeletons come apart
  void Splash() const;       // a burst of leaves and juice
  // Rotates the loose limbs about a point, as one body.
  void Swing(Vec2 about, double degreesPerSecond);
  // Lets go of an object that the enemy held. It falls freely and is destroyed after `seconds`.
  static void Drop(SceneObject& thing, double mass, int order, double seconds);

  // --- Walking
  bool WalkForward(double speed);  // false once it is stuck
  bool IsStuck() const;
  void GiveUpWalking();  // stops and counts as stuck from now on
  void Halt();
  void StopWalking();     // halts only an enemy that walks, so that blasts can push one that stands
  void Face(double x);    // left if `x` is negative
  double Facing() const;  // -1 (left) or 1 (right)

  void SetLayerOfLimbs(int layer);
  void SetLayer(int layer);                             // of the enemy's own object and its limbs
  bool IsKnockedDown(const Contact& contact) const;     // by a hard hit from a piece of a structure
  bool IsSkeleton() const { return skeleton.empty(); }  // skeletons need no extra sprites for their bones

  Ref<Figure> figure;

 private:
  void ChooseAppearance();
  void PutOnHat(const std::string& sprite);
  int IndexAmongLookalikes() const;  // decides which character of the sprite sheet is shown
  const LimbedEnemy* FindStuckEnemyAhead() const;
  void FlingLimbs(Vec2 from);

  // Sheet with the sprites "bone-skull", "bone-trunk" and "bone-limb", which lightning reveals. Empty for
  // enemies that are skeletons themselves.
  SheetName skeleton;
  bool hasComeApart = false;
  double pace = 0;                    // recent average of its walking speed
  double timeWithoutProgress = -0.5;  // seconds without progress; starts below 0 to allow for the first steps
};

}  // namespace quill
