// Posts, planks, beams and crates, and what is left of them. They burn.
#pragma once

#include "game/play/structures/barricade.h"

namespace quill {

class WoodBarricade : public Barricade {
 public:
  static void Describe(Type<WoodBarricade>& type);

  bool ignoreDamageFromCollisions = false;

  // Chars and is gone after a while. What is left of a broken piece doesn't burn.
  void BurnWood();
  bool IsBurning() const { return burning.Running(); }
  void OnParticleHit(SceneObject&) override { BurnWood(); }

 private:
  double LifePoints() const override { return 800; }
  bool WornByContacts() const override { return !ignoreDamageFromCollisions; }
  void TearHole(Vec2 position, double radius, const DamageArgs& blast) override;

  Routine Burn();
  void Char();

  bool isOnFire = false;
  RoutineHandle burning;
};

}  // namespace quill
