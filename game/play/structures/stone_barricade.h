// Blocks, slabs and columns, and what is left of them. They show cracks before they break.
#pragma once

#include <vector>

#include "engine/render/sprite.h"
#include "game/play/structures/barricade.h"

namespace quill {

class StoneBarricade final : public Barricade {
 public:
  static void Describe(Type<StoneBarricade>& type);

  static constexpr int lifePoints = 1000;

  std::vector<const Sprite*> damagedSprites;  // the first shows; the last is what fragments are cut from

  void CheckDamage(Vec2 position, double radius) override;
  void ChangeSprite();  // to a damaged one, from half its life on

 private:
  double LifePoints() const override { return lifePoints; }
  void TearHole(Vec2 position, double radius, const DamageArgs& blast) override;
};

}  // namespace quill
