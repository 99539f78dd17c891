// Stars and keys in a level. They are collected by shots, by blasts, and by anything solid that is flung
// against them.
#pragma once

#include <vector>

#include "engine/anim/animator.h"
#include "engine/physics/collider.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Collectible : public Component, public IDamageable {
 public:
  HitResult Damage(const DamageArgs& hit) override;
  void PickUp();
  void Earn();  // counts the star or key, but doesn't show that yet
  bool IsPickedUp() const { return isPicked; }
  bool IsEarned() const { return isEarned; }
  const std::vector<Ref<Collider>>& Colliders() const { return colls; }

  void OnStart() override;
  void OnTrigger(const Trigger& touch) override;
  void OnParticleHit(SceneObject& particles) override;

 protected:
  virtual int IdleAnimationCount() const = 0;

 private:
  void Hide();

  Ref<Animator> anim;
  std::vector<Ref<Collider>> colls;
  bool isPicked = false, isEarned = false;
};

class StarCollectible final : public Collectible {
 private:
  int IdleAnimationCount() const override { return 3; }
};

class KeyCollectible final : public Collectible {
 private:
  int IdleAnimationCount() const override { return 2; }
};

}  // namespace quill
