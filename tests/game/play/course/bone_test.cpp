#include "engine/terrain/terrain.h"
#include "game/base/layer.h"
#include "game/play/hits/blast_listener.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class BoneTest : public PlayerTest {
 protected:
  void Dig(Vec2 center, double size) {
    Terrain::ApplyStamp({}, center, {size, size}, 0, StampMode::Cut, Layer::allGround);
    BlastListener::NotifyAll(center, size);
    Run(1);
  }
};

TEST_F(BoneTest, FallsWhenItsSupportIsGone) {
  Enter();
  const SceneObject* bone = Assets::Instantiate("Bone"_template, {.position = Vec2{10, -13}});
  Dig({9, -13}, 2);
  EXPECT_EQ(bone->Position(), Vec2(10, -13));
  Dig({10, -13}, 5);
  EXPECT_LT(bone->Position().y, -13.5);
  EXPECT_GT(bone->Position().y, -16);
}

}  // namespace quill
