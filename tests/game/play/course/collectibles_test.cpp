#include "engine/assets/assets.h"
#include "game/play/course/chest.h"
#include "game/play/course/collectible.h"
#include "game/play/course/star_collector.h"
#include "game/play/level/enemy.h"
#include "game/play/level/level_progression.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class CollectiblesTest : public PlayerTest {
 protected:
  CollectiblesTest() { Add<SoundManager>(); }
};

TEST_F(CollectiblesTest, StarCollectorAttractsAndTakesStars) {
  Assets::Instantiate("StarCollector"_template);
  const SceneObject* star = Assets::Instantiate("LevelStar"_template, {.position = Vec2{4, 0}});
  Run(0.5);
  EXPECT_TRUE(star->Get<StarCollectible>()->IsPickedUp());
}

TEST_F(CollectiblesTest, OnlyDeadEnemiesTakeStarsTheyTouch) {
  SceneObject& archer = *Assets::Instantiate("Archer"_template);
  const auto& star =
      *Assets::Instantiate("LevelStar"_template, {.position = Vec2{0, 2}})->Get<StarCollectible>();
  Play(0.5);
  EXPECT_FALSE(star.IsPickedUp());
  archer.GetInChildren<Enemy>()->isDead = true;
  archer.SetPosition({9, 0});
  Play(0.2);
  archer.SetPosition({0, 0});
  Play(0.2);
  EXPECT_TRUE(star.IsPickedUp());
}

TEST_F(CollectiblesTest, ExplosionOpensAChestAndItsStarCountsImmediately) {
  const auto& level = Add<LevelProgression>();
  SceneObject* chest = Assets::Instantiate("Chest"_template);
  SceneObject* blast = Assets::Instantiate("ImpactDestroyer"_template, {.position = Vec2{0, 1}});
  blast->SetActive(true);
  Play(0.2);
  EXPECT_GT(chest->Position().y, 0);
  EXPECT_FALSE(blast->ActiveSelf());
  EXPECT_EQ(level.stars, 1);
  Play(3);
  EXPECT_NEAR(chest->LocalScale().x, 0, 1e-6);
  EXPECT_TRUE(chest->GetInChildren<StarCollectible>(true)->IsPickedUp());
  EXPECT_EQ(level.stars, 1);
}

}  // namespace quill
