#include "engine/assets/assets.h"
#include "engine/physics/collider.h"
#include "game/play/course/chest.h"
#include "game/play/course/collectible.h"
#include "game/play/course/star_collector.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/game_test.h"

namespace quill {

class CollectiblesTest : public GameTest {
 protected:
  CollectiblesTest() { Add<SoundManager>(); }
};

TEST_F(CollectiblesTest, ACollectorDrawsStarsInAndTakesThem) {
  SceneObject& magnet = SceneObject::Create("magnet");
  magnet.SetLayer(2);
  magnet.Add<CircleCollider>().SetRadius(4);
  magnet.Get<Collider>()->SetTrigger(true);
  magnet.Add<StarCollector>();
  SceneObject* star = Assets::Instantiate("LevelStar", {.position = Vec2{4, 0}});
  Play(0.06);
  EXPECT_LT(star->Position().x, 4);
  Play(0.2);
  EXPECT_TRUE(star->Get<StarCollectible>()->IsPicked());
}

TEST_F(CollectiblesTest, AFastBulletDrawsThemInFaster) {
  const auto force = [](const char* shot) {
    return Assets::Instantiate("StarCollector", {.parent = Assets::Instantiate(shot, {.active = true})})
        ->Get<StarCollector>()
        ->minAttractForce;
  };
  EXPECT_DOUBLE_EQ(force("BountyBullet"), 1.5 * force("MiniGun_Bullet"));
}

TEST_F(CollectiblesTest, ABlastOpensAChest) {
  SceneObject* chest = Assets::Instantiate("Chest");
  SceneObject* blast = Assets::Instantiate("ImpactDestroyer", {.position = Vec2{0, 1}});
  blast->SetActive(true);
  Play(0.2);
  EXPECT_TRUE(chest->Get<Chest>()->IsOpened());
  EXPECT_FALSE(blast->ActiveSelf());
  Play(3);
  EXPECT_NEAR(chest->LocalScale().x, 0, 1e-6);
}

}  // namespace quill
