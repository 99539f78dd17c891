#include "game/base/tags.h"
#include "game/play/hits/damage_args.h"
#include "game/play/level/enemy.h"
#include "game/play/level/level_progression.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class StormTest : public PlayerTest {
 protected:
  class Giant final : public Enemy, public IDamageable {
   public:
    int hits = 0;
    HitAnswer Damage(const DamageArgs&) override { return ++hits, HitAnswer::Stopped; }
  };

  StormTest() {
    level._stages = {{}};
    level.IsInitialized = true;
    Enter();
  }
  Giant& Put(double ahead) const {  // of the postman
    auto& giant = SceneObject::Create("Giant").Add<Giant>();
    giant.Object().SetPosition(Player().Object().Position() + Vec2{ahead, 0});
    level.AddEnemy(giant);
    return giant;
  }

  LevelProgression& level = Add<LevelProgression>();
};

// It has more bolts than there are enemies, and a boss bears several hits.
TEST_F(StormTest, StrikesNobodyTwice) {
  const Giant& giant = Put(25);
  SceneObject::Create("His barrel", &giant.Object()).tag = Tags::Barrel;  // a part of him is he
  Assets::Instantiate("Thunder"_template);
  Run(20);
  EXPECT_EQ(giant.hits, 1);
}

TEST_F(StormTest, StrikesWhoHasReachedThePostman) {
  const Giant& giant = Put(3);
  Assets::Instantiate("Thunder"_template);
  Run(20);
  EXPECT_EQ(giant.hits, 1);
  EXPECT_EQ(Player().healthPoints, Player().startingHp);
}

}  // namespace quill
