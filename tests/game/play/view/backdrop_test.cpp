#include "game/play/view/background_selector.h"
#include "game/play/view/cloud_controller.h"
#include "game/play/view/parallax.h"
#include "game/play/view/tower_background_generator.h"
#include "game/profile/progress/level_info.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class BackdropTest : public PlayerTest {};

TEST_F(BackdropTest, EachSeasonHasItsOwn) {
  struct Case {
    int level;
    bool isTower;
    const char* shown;
  };
  for (const Case& each : std::vector<Case>{{1, false, "WoodPost"},
                                            {50, false, "WoodPost"},
                                            {51, false, "WoodPlank"},
                                            {300, false, "StoneColumn"},
                                            {301, false, "WoodPost"},
                                            {7, true, "LevelStar"}}) {
    LevelInfo::Level = each.level;
    LevelInfo::IsTowerLevel = each.isTower;
    auto& selector = Add<BackgroundSelector>();
    selector.seasons = {"WoodPost",   "WoodPlank",   "WoodBeam", "WoodCrate",
                        "StoneBlock", "StoneColumn", "LevelStar"};
    Run(0.02);
    ASSERT_TRUE(selector.backgroundLoaded);
    EXPECT_EQ(selector.Object().Child(0)->name, std::string(each.shown) + "(Clone)") << each.level;
    selector.Object().DestroyNow();
  }
  LevelInfo::IsTowerLevel = false;
}

TEST_F(BackdropTest, TheTowerIsNeverCrowded) {
  for (int round = 0; round < 40; ++round) {
    SceneObject& room = *Assets::Instantiate("TowerBackdrop");
    auto& furniture = *room.GetInChildren<TowerBackgroundGenerator>();
    furniture.columnsCount = round % 2 ? 4 : 99;
    Run(0.02);
    std::vector<int> columns, props;
    for (const SceneObject* each : furniture.Object().Children()) {
      if (!each->ActiveSelf()) continue;
      const auto indexIn = [&](const std::vector<Vec2>& places) {
        const auto found = std::ranges::find(places, each->LocalPosition());
        return found == places.end() ? -1 : static_cast<int>(found - places.begin());
      };
      const int column = indexIn(furniture.columnPositions);
      (column >= 0 ? columns : props).push_back(column >= 0 ? column : indexIn(furniture.propsPositions));
    }
    EXPECT_EQ(columns.size(), round % 2 ? 4u : furniture.columnPositions.size());
    for (const int prop : props) {
      EXPECT_EQ(std::ranges::count(columns, prop / 2), 0);
      EXPECT_EQ(std::ranges::count(props, prop) + std::ranges::count(props, prop + 2), 1);
    }
    room.DestroyNow();
  }
}

TEST_F(BackdropTest, LayersAndCloudsFollowTheCameraByAPart) {
  SceneObject& view = Add<Camera>().Object();
  auto& layer = Add<Parallax>();
  layer.parallaxEffect = 0.25;
  layer.length = 20;
  auto& cloud = Add<Cloud>();
  cloud.parallaxEffect = 0.5;
  Run(0.02);
  view.SetPosition({10, 0});
  Run(0.02);
  EXPECT_DOUBLE_EQ(layer.Object().Position().x, 2.5);
  EXPECT_DOUBLE_EQ(cloud.Object().Position().x, -5);
  view.SetPosition({40, 0});  // three quarters of the way have left the layer behind by more than its length
  Run(0.02);
  EXPECT_DOUBLE_EQ(layer.Object().Position().x, 10 + 20);
}

}  // namespace quill
