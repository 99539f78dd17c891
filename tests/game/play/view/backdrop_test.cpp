#include "game/play/view/background_selector.h"
#include "game/play/view/cloud_controller.h"
#include "game/play/view/daylight.h"
#include "game/play/view/parallax.h"
#include "game/play/view/tower_background_generator.h"
#include "game/profile/progress/played_level.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class BackdropTest : public PlayerTest {};

TEST_F(BackdropTest, EachSeasonHasItsOwnBackdrop) {
  const Template scene("Level", *ReadJsonFile(AssetsFolder() / "scenes/Level.json"), Assets::Template);
  struct Case {
    const char *level, *backdrop;
    bool hasAsh = false;
  };
  for (const Case& each : {Case{"1", "GreenIsland"},
                           {"50", "GreenIsland"},
                           {"51", "DesertIsland"},
                           {"101", "VolcanoIsland", true},
                           {"300", "SeaIsland"},
                           {"Tower_7", "TowerBackdrop"}}) {
    SCOPED_TRACE(each.level);
    PlayedLevel::Begin(PlayedLevel::FromName(each.level));
    Storage::SetInt("CurrentIsland", 2);  // has no effect here
    SceneObject& background = Instantiate(*scene.Prototype().Find("Background"));
    SceneObject& camera = Instantiate(*scene.Prototype().Find("Camera"));
    Run(0.02);
    EXPECT_TRUE(background.Child(0)->name.starts_with(each.backdrop));
    EXPECT_EQ(camera.Find("Ash")->ActiveSelf(), each.hasAsh);
    background.DestroyNow();
    camera.DestroyNow();
  }
}

TEST_F(BackdropTest, BirdIsInvisibleWhenItsFlightRestarts) {
  // `farthest` is how many units the bird flies at most in one step.
  constexpr double step = 0.02, round = 90, farthest = 0.5;
  const SceneObject& bird = *Assets::Instantiate("FarBird"_template);
  const auto& picture = *bird.GetInChildren<SpriteRenderer>();
  Vec2 before = picture.Object().Position();
  for (double time = 0; time < round; time += step) {
    bird.Get<Animator>()->Advance(step);
    const Vec2 at = picture.Object().Position();
    if (Distance(at, std::exchange(before, at)) > farthest)
      EXPECT_LT(picture.shape.xAxis.Length(), 0.1) << time;
  }
}

TEST_F(BackdropTest, ColumnsAndPropsInTheTowerDoNotOverlap) {
  for (int round = 0; round < 40; ++round) {
    SceneObject& room = *Assets::Instantiate("TowerBackdrop"_template);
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

TEST_F(BackdropTest, DaylightOfTheLevelReplacesThatOfTheIsland) {
  const auto hour = [&](const Color& tone) -> Daylight& {
    auto& light = Add<Daylight>();
    light.far = tone;
    return light;
  };
  EXPECT_FALSE(Daylight::Current());
  hour({1, 0, 0, 0.5});
  const Daylight& evening = hour({0, 0, 1, 0.5});
  ASSERT_EQ(Daylight::Current(), &evening);
  auto& hill = Add<SpriteRenderer>();
  hill.order = -3990;
  Daylight::Current()->TintSprite(hill);
  EXPECT_EQ(hill.material, (Material{Shader::Flash, 0.5, {0, 0, 1}}));
  auto& post = Add<SpriteRenderer>();
  Daylight::Current()->TintSprite(post);
  EXPECT_EQ(post.material, Material{});
}

TEST_F(BackdropTest, LayersAndCloudsMoveWithParallax) {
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
  view.SetPosition({40, 0});  // the camera is ahead of the layer by more than its length
  Run(0.02);
  EXPECT_DOUBLE_EQ(layer.Object().Position().x, 10 + 20);
}

}  // namespace quill
