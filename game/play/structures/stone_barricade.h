// Blocks, slabs and columns, and what is left of them. They show cracks before they break.
#pragma once

#include <vector>

#include "engine/render/sprite.h"
#include "game/play/structures/barricade.h"

namespace quill {

class StoneBarricade : public Barricade {
 public:
  static void Describe(Type<StoneBarricade>& type);

  static constexpr int usualLifePoints = 1000;
  static inline int lifePoints = usualLifePoints;  // of all stone in the level

  std::vector<const Sprite*> damagedSprites;  // the first shows; the last is what fragments are cut from

  void CheckDamage(Vec2 position, double radius) override;
  void ChangeSprite();  // to a damaged one, from half its life on

 private:
  double LifePoints() const override { return lifePoints; }
  void TearHole(Vec2 position, double radius, const DamageArgs& blast) override;
};

// A boulder. Enemies, balloons and the ground that it rolls over don't wear it down, and as long as it is
// there, all stone of its level bears as much as it does.
class StoneCannonBall final : public StoneBarricade {
 public:
  static void Describe(Type<StoneCannonBall>& type);

  void OnStart() override { lifePoints = durability; }
  void OnDestroy() override { lifePoints = usualLifePoints; }
  void OnContact(const Contact& contact) override;

 private:
  int durability = usualLifePoints;
};

}  // namespace quill
