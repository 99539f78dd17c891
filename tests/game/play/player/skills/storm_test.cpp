#include "game/play/hits/damage_args.h"
#include "game/play/level/foe.h"
#include "game/play/level/level_progression.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class StormTest : public PlayerTest {};

// It has more bolts than there are enemies, and a boss bears several hits.
TEST_F(StormTest, StrikesNobodyTwice) {
  class Giant final : public Foe, public IDamageable {
   public:
    int hits = 0;
    HitAnswer Damage(const DamageArgs&) override { return ++hits, HitAnswer::Stopped; }
  };
  auto& level = Add<LevelProgression>();
  level._stages = {{}};
  level.IsInitialized = true;
  Enter();
  auto& giant = SceneObject::Create("Giant").Add<Giant>();
  giant.Object().SetPosition(Player().Object().Position() + Vec2{25, 0});
  level.AddEnemy(giant);
  Assets::Instantiate("Thunder");
  Run(20);
  EXPECT_EQ(giant.hits, 1);
}

}  // namespace quill
