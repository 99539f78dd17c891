// Stars and keys that hang in a level. A shot takes them, and so does anything solid that is flung there.
#pragma once

#include <vector>

#include "engine/anim/animator.h"
#include "engine/physics/collider.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class Collectible : public Component, public IDamageable {
 public:
  HitAnswer Damage(const DamageArgs& hit) override;
  void PickUp();
  void Earn();  // counts from now on, though he has yet to see it
  bool IsPicked() const { return isPicked; }
  bool IsEarned() const { return isEarned; }
  const std::vector<Ref<Collider>>& Colliders() const { return colls; }

  void OnStart() override;
  void OnTrigger(const Trigger& touch) override;
  void OnParticleHit(SceneObject& particles) override;

 protected:
  virtual int IdleVariants() const = 0;

 private:
  void Hide();

  Ref<Animator> anim;
  std::vector<Ref<Collider>> colls;
  bool isPicked = false, isEarned = false;
};

class StarCollectible final : public Collectible {
 private:
  int IdleVariants() const override { return 3; }
};

class KeyCollectible final : public Collectible {
 private:
  int IdleVariants() const override { return 2; }
};

}  // namespace quill
