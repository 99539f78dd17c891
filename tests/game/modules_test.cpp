// game/modules.txt lists the modules of the game, lowest layer first. No file may include one of a later
// module.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

#include "engine/assets/folders.h"

namespace quill {
namespace {

class ModulesTest : public testing::Test {
 protected:
  ModulesTest() {
    std::ifstream file(root / "game/modules.txt");
    for (std::string line; std::getline(file, line);)
      if (!line.empty() && line[0] != '#') modules.push_back(line.substr(0, line.find(' ')));
  }

  // Returns the index of the file's module in the list, or -1 for the engine. Files outside the modules may
  // include everything.
  int ModuleOf(std::string path) const {
    if (path.starts_with("tests/")) path = path.substr(6);
    if (path.starts_with("engine/")) return -1;
    const int everything = static_cast<int>(modules.size());
    int found = everything;
    for (int i = 0; i < everything; ++i)
      if (path.starts_with("game/" + modules[i] + "/") &&
          (found == everything || modules[i].size() > modules[found].size()))
        found = i;
    return found;
  }

  // Every test may include the fixtures, wherever they are.
  static bool IsFixture(const std::string& path) {
    return path.starts_with("tests/game/") && path.ends_with("_test.h");
  }

  const std::filesystem::path root = AssetsFolder().parent_path();
  std::vector<std::string> modules;
};

TEST_F(ModulesTest, NoModuleIncludesALaterOne) {
  ASSERT_GT(modules.size(), 30u);
  const std::regex include("#include \"((?:engine|game|tests)/[^\"]+)\".*");
  for (const char* folder : {"engine", "game", "tests"}) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder)) {
      const std::string path = std::filesystem::relative(entry.path(), root);
      if (!path.ends_with(".h") && !path.ends_with(".cpp")) continue;
      std::ifstream file(entry.path());
      std::smatch match;
      for (std::string line; std::getline(file, line);)
        if (std::regex_match(line, match, include) && !IsFixture(match[1]))
          EXPECT_LE(ModuleOf(match[1]), ModuleOf(path)) << path << " uses " << match[1];
    }
  }
}

}  // namespace
}  // namespace quill
