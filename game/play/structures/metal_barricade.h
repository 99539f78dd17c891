// Metal plates and girders of towers, and their remains. Stronger than stone.
#pragma once

#include "game/base/debug_drawable.h"
#include "game/play/structures/barricade.h"

namespace quill {

class MetalBarricade final : public Barricade, public DebugDrawable {
 public:
  static void Describe(Type<MetalBarricade>& type);

  static constexpr int lifePoints = 1500;

  bool ignoreDamageFromCollisions = false;
  bool hasSubshatterStep = false;  // a whole piece breaks in two halves first

  void DrawDebug(Pencil& pencil) const override;

 private:
  double MaxLifePoints() const override { return lifePoints; }
  bool IsDamagedByContacts() const override { return !ignoreDamageFromCollisions; }
  bool BreaksInHalves() const override { return hasSubshatterStep; }
};

// Solid metal that can only be cut. Impacts do no damage, only sparks and a sound.
class MetalDestructible final : public Component, public DebugDrawable {
 public:
  void DrawDebug(Pencil& pencil) const override;
  void OnContact(const Contact& contact) override;

 private:
  ImpactEffects impactEffects;
};

}  // namespace quill
