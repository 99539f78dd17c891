// Stone blocks, slabs and columns, and their remains. They show cracks before they break.
#pragma once

#include <vector>

#include "engine/render/sprite.h"
#include "game/play/structures/barricade.h"

namespace quill {

class StoneBarricade : public Barricade {
 public:
  static void Describe(Type<StoneBarricade>& type);

  static constexpr int defaultLifePoints = 1000;
  static inline int lifePoints = defaultLifePoints;  // of all stone in the level

  // The first sprite is shown when the stone is damaged. The last one is cut into fragments.
  std::vector<const Sprite*> damagedSprites;

  void CheckDamage(Vec2 position, double radius) override;
  void ChangeSprite();  // to the damaged sprite, once half of the life points are lost

 private:
  double MaxLifePoints() const override { return lifePoints; }
  void TearHole(Vec2 position, double radius, const DamageArgs& blast) override;
};

// A boulder. Takes no damage from enemies, balloons and the ground that it rolls over. While the boulder
// exists, all stone in the level has as many life points as the boulder.
class StoneCannonBall final : public StoneBarricade {
 public:
  static void Describe(Type<StoneCannonBall>& type);

  void OnStart() override { lifePoints = durability; }
  void OnDestroy() override { lifePoints = defaultLifePoints; }
  void OnContact(const Contact& contact) override;

 private:
  int durability = defaultLifePoints;
};

}  // namespace quill
