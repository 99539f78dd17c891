// Wooden posts, planks, beams and crates, and their remains. Whole pieces can burn.
#pragma once

#include "game/play/structures/barricade.h"

namespace quill {

class WoodBarricade : public Barricade {
 public:
  static void Describe(Type<WoodBarricade>& type);

  bool ignoreDamageFromCollisions = false;

  // Sets the wood on fire: it chars and disappears after a few seconds. Wood that is already broken doesn't
  // burn.
  void BurnWood();
  bool IsBurning() const { return burning.Running(); }
  void OnParticleHit(SceneObject&) override { BurnWood(); }

 private:
  double MaxLifePoints() const override { return 800; }
  bool IsDamagedByContacts() const override { return !ignoreDamageFromCollisions; }
  void TearHole(Vec2 position, double radius, const DamageArgs& blast) override;

  Routine Burn();
  void BlackenAndDissolve();

  bool isOnFire = false;
  RoutineHandle burning;
};

}  // namespace quill
