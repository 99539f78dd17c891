#include "game/play/structures/rope.h"

#include "engine/render/line_renderer.h"
#include "game/play/hits/blast_controller.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class RopeTest : public PlayerTest {
 protected:
  RopeTest() {
    above = &SceneObject::Create("Above");
    below = &SceneObject::Create("Below");
    above->SetPosition({0, 10});
    below->SetPosition({0, 4});
    rope = Assets::Instantiate("BalloonRope"_template, {.position = Vec2{0, 10}})->Get<Rope>();
    rope->tiedAbove = above;
    rope->tiedBelow = below;
    Run(0.1);
  }
  static std::vector<Vec2> Line(const Rope& shown) { return shown.Get<LineRenderer>()->points; }

  Ref<SceneObject> above, below;
  Ref<Rope> rope;
};

TEST_F(RopeTest, FollowsTheObjectsItTies) {
  above->SetPosition({3, 10});
  Run(1);
  EXPECT_NEAR(Line(*rope).front().x, 3, 0.01);
  EXPECT_NEAR(Line(*rope).back().x, 0, 0.01);
  EXPECT_NEAR(Line(*rope).back().y, 4, 0.01) << "the rope must end where it is tied";
  above->DestroyNow();
  Run(1);
  EXPECT_LT(Line(*rope).front().y, 5) << "the rope must hang from the remaining object";
  Run(5);
  EXPECT_FALSE(rope);
}

TEST_F(RopeTest, TearsInAnExplosion) {
  // Ropes of later stages are inactive until their stage begins.
  for (const bool on : {false, true}) rope->Object().SetActive(on);
  int tears = 0;
  rope->torn.Add(below.Get(), [&] { ++tears; });
  BlastController::Spawn({6, 7}, 7, 600, 0.1);
  EXPECT_EQ(tears, 0) << "an explosion this far away must not tear the rope";
  for (int splinter = 0; splinter < 8; ++splinter) BlastController::Spawn({1, 7}, 7, 600, 0.1);
  EXPECT_EQ(tears, 1) << "several explosions must tear the rope only once";
  Run(1);
  EXPECT_EQ(World::FindAll<Rope>().size(), 2u);
  Run(5);
  EXPECT_EQ(World::FindAll<Rope>().size(), 0u);
}

}  // namespace quill
