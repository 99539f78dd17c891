// The part of an explosion that breaks structures. It acts on what it touches in its first step and is gone.
#pragma once

#include "engine/data/names.h"
#include "engine/object/component.h"
#include "game/play/effects/scorch_type.h"

namespace quill {

class Barricade;
class Collider;

NAMED_ENUM(DestructionType, Regular, Damage_100_Percent, ConeShaped, StoneOnly)

class DestructionRadius : public Component {
 public:
  // Before it is switched on.
  void Setup(double radius, ScorchType scorchType, DestructionType type);

  void OnEnable() override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  virtual void WoodCollision(Collider& other);
  virtual void StoneCollision(Collider& other);

  ScorchType scorchType = ScorchType::Fire;

 private:
  double Radius() const { return Object().LocalScale().x; }
  // Where it cuts, and how much: a cone only nibbles at the near side.
  Vec2 HoleCenter(const Collider& other) const;
  double HoleRadius() const;
  static void Wear(Barricade& barricade, double damage, Vec2 holeCenter, double holeRadius);

  DestructionType destructionType = DestructionType::Regular;
};

// Shatters wood and stone whole.
class CompleteDestructionRadius final : public DestructionRadius {
 protected:
  void WoodCollision(Collider& other) override { Shatter(other); }
  void StoneCollision(Collider& other) override { Shatter(other); }

 private:
  void Shatter(Collider& other);
};

}  // namespace quill
