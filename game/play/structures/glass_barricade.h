// A bottle: carries any load, but shatters completely at the first blast or hard impact.
#pragma once

#include "game/play/structures/barricade.h"

namespace quill {

class GlassBarricade final : public Barricade {
 public:
  void CheckDamage(Vec2 position, double radius) override;

 private:
  double MaxLifePoints() const override { return 60; }
  void TearHole(Vec2, double, const DamageArgs&) override { Shatter(); }
  void Shatter() const;
};

}  // namespace quill
