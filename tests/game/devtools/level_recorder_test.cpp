#include "game/devtools/level_recorder.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "tests/game/play/player/player_test.h"

namespace quill {

class LevelRecorderTest : public PlayerTest {
 protected:
  // Lists all components of a level as it begins, with their positions.
  static std::vector<std::string> ListComponents(const std::string& name, const Json& text) {
    World::Reset();
    Random::Seed(1);
    PlayedLevel::Begin(PlayedLevel::FromName(name));
    const Template level(name, text, Assets::Template);
    EXPECT_EQ(level.ErrorCount(), 0) << name;
    const SceneObject& root = Instantiate(level);
    std::vector<std::string> all;
    for (const Component* each : root.GetAllInChildren<Component>(true)) {
      const SceneObject& object = each->Object();
      if (&object != &root)
        all.push_back(fmt::format("{} {} at {:.3f} {:.3f}, {:.3f}°", object.tag.Name(),
                                  each->TypeOfThis().name, object.Position().x, object.Position().y,
                                  object.Angle()));
    }
    std::ranges::sort(all);
    return all;
  }
};

TEST_F(LevelRecorderTest, RecordedLevelHasTheSameObjects) {
  for (const char* name : {"48", "86", "124", "157", "181", "229", "282", "Tower_3"}) {
    const Json text = *ReadJsonFile(ListAssets({"levels"}).at("Level_" + std::string(name))),
               recorded = ConvertToLevelRecords(PlayedLevel::FromName(name), text);
    EXPECT_TRUE(recorded["fields"]["LevelRecords"]["levelInfo"].contains("Archers")) << name;
    EXPECT_EQ(recorded["fields"]["LevelRecords"].dump().find("Stage "), std::string::npos) << name;
    const auto before = ListComponents(name, text), after = ListComponents(name, recorded);
    std::vector<std::string> changed;
    std::ranges::set_symmetric_difference(before, after, std::back_inserter(changed));
    EXPECT_EQ(fmt::format("{}", fmt::join(changed, "\n")), "") << name;
  }
}

}  // namespace quill
