#include "engine/object/world.h"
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

// Seen from a hill, the ground that it strikes lies deeper below him.
TEST_F(StormTest, SparesThePostmanOnAHill) {
  camera->Object().SetPosition({0, -6});
  for (int storm = 0; storm < 8; ++storm) Assets::Instantiate("Thunder"_template);
  double nearest = 100, deepest = 0;
  for (int i = 0; i < 1000; ++i) {
    Run(frame);
    const SceneObject* end = World::FindObject("ThunderEnd");
    if (!end) continue;
    nearest = std::min(nearest, std::abs(end->Position().x - Player().Object().Position().x));
    deepest = std::min(deepest, end->Position().y);
  }
  EXPECT_GT(nearest, 9);
  EXPECT_NEAR(deepest, -10, 0.3) << "the ground stops a bolt";
}

}  // namespace quill
