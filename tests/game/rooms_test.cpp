// Enforces the order of rooms in game/rooms.txt: no file includes one from a later room.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

#include "engine/assets/folders.h"

namespace quill {
namespace {

class RoomsTest : public testing::Test {
 protected:
  RoomsTest() {
    std::ifstream file(root / "game/rooms.txt");
    for (std::string line; std::getline(file, line);)
      if (!line.empty() && line[0] != '#') rooms.push_back(line.substr(0, line.find(' ')));
  }

  // Returns the index of the file's room in the list, or -1 for the engine. Files outside the rooms may
  // include everything.
  int RoomOf(std::string path) const {
    if (path.starts_with("tests/")) path = path.substr(6);
    if (path.starts_with("engine/")) return -1;
    const int everything = static_cast<int>(rooms.size());
    int found = everything;
    for (int i = 0; i < everything; ++i)
      if (path.starts_with("game/" + rooms[i] + "/") &&
          (found == everything || rooms[i].size() > rooms[found].size()))
        found = i;
    return found;
  }

  // Fixtures of tests may lie outside the rooms.
  static bool IsFixture(const std::string& path) {
    return path.starts_with("tests/game/") && path.ends_with("_test.h");
  }

  const std::filesystem::path root = AssetsFolder().parent_path();
  std::vector<std::string> rooms;
};

TEST_F(RoomsTest, NoRoomIncludesALaterOne) {
  ASSERT_GT(rooms.size(), 30u);
  const std::regex include("#include \"((?:engine|game|tests)/[^\"]+)\".*");
  for (const char* folder : {"engine", "game", "tests"}) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder)) {
      const std::string path = std::filesystem::relative(entry.path(), root);
      if (!path.ends_with(".h") && !path.ends_with(".cpp")) continue;
      std::ifstream file(entry.path());
      std::smatch match;
      for (std::string line; std::getline(file, line);)
        if (std::regex_match(line, match, include) && !IsFixture(match[1]))
          EXPECT_LE(RoomOf(match[1]), RoomOf(path)) << path << " uses " << match[1];
    }
  }
}

}  // namespace
}  // namespace quill
