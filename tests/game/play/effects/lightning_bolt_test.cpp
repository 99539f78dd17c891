#include "engine/render/lightning.h"
#include "game/play/effects/lightning_bolt_controller.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class BoltTest : public PlayerTest {};

TEST_F(BoltTest, EndsAfterItsTimeOrWithoutAValidTarget) {
  struct Case {
    const char* name;
    Vec2 target;
    bool isTargetLost;
    double seconds;
  };
  for (const Case& each : {Case{"in time", {10, 5}, false, 0.7}, Case{"no target", {10, 5}, true, 0.1},
                           Case{"too close", {0.4, 0}, false, 0.1}, Case{"too far", {81, 0}, false, 0.1}}) {
    SCOPED_TRACE(each.name);
    SceneObject &origin = SceneObject::Create("Cloud"), &target = SceneObject::Create("Beet");
    target.SetPosition(each.target);
    const Ref<SceneObject> bolt = Assets::Instantiate("LightningBolt"_template);
    bolt->Get<LightningBoltController>()->Init(origin, target);
    if (each.isTargetLost) target.Destroy();
    Run(each.seconds - 0.04);
    if (each.seconds > 0.5) {
      const std::vector<Vec2>& line = bolt->GetInChildren<Lightning>()->points;
      EXPECT_EQ(line.size(), 33u);
      EXPECT_EQ(line.back(), each.target);
    }
    Run(0.1);
    EXPECT_FALSE(bolt);
    EXPECT_FALSE(World::FindObject("Cloud"));
  }
}

}  // namespace quill
