#include "game/play/view/season_look.h"

#include <gtest/gtest.h>

#include <regex>

#include "engine/assets/folders.h"
#include "engine/data/json.h"
#include "engine/render/sprite.h"

namespace quill {
namespace {

std::string ArcherSpriteIn(int season) {
  ApplySeasonLook(season);
  const std::string shown = Sprites::Find("enemies/Archer/skull")->name;
  ApplySeasonLook(1);
  return shown;
}

TEST(SeasonLookTest, SoldiersWearTheClothesOfTheirIsland) {
  EXPECT_EQ(ArcherSpriteIn(2), "enemies/Archer-2/skull");
  EXPECT_EQ(ArcherSpriteIn(6), "enemies/Archer-6/skull");
  EXPECT_EQ(ArcherSpriteIn(1), "enemies/Archer/skull");
  EXPECT_EQ(ArcherSpriteIn(3), "enemies/Archer/skull");  // season 3 has no archer of its own
}

// A season's pictures replace those of the same name from season 1. Without such a counterpart, a picture
// would never be seen.
TEST(SeasonLookTest, EachSpriteOfALaterSeasonReplacesAnExistingOne) {
  const std::regex dressed("((?:enemies|screens)/.*)-[2-6](/.*?)(-[23])?");
  const auto atlas = ReadJsonFile(BakedFolder() / "atlas.json");
  ASSERT_TRUE(atlas);
  int clothes = 0;
  for (const auto& [name, sprite] : atlas->at("sprites").items()) {
    std::smatch parts;
    if (!std::regex_match(name, parts, dressed)) continue;
    ++clothes;
    EXPECT_TRUE(Sprites::Exists(parts.str(1) + parts.str(2)) ||
                Sprites::Exists(parts.str(1) + parts.str(2) + parts.str(3)))
        << name;
  }
  EXPECT_GT(clothes, 0);
}

}  // namespace
}  // namespace quill
