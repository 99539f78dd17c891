#include "engine/device/preferences.h"

#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

#include "engine/device/files.h"
#include "tests/engine/test_folder.h"

namespace quill {

class PreferencesTest : public testing::Test {
 protected:
  void SetUp() override { Preferences::Open(folder / "preferences.json"); }
  void TearDown() override { Preferences::Reset(); }
  const TestFolder folder;
};

TEST_F(PreferencesTest, FlushedValuesSurviveARestart) {
  Preferences::SetString("text", "a \"b\" ü\n");
  Preferences::SetInt("number", -7);
  EXPECT_TRUE(Preferences::Flush());
  Preferences::SetInt("number", 8);

  Preferences::Open(folder / "preferences.json");
  EXPECT_EQ(Preferences::GetString("text"), "a \"b\" ü\n");
  EXPECT_EQ(Preferences::GetInt("number"), -7);
  EXPECT_EQ(Preferences::GetInt("other", 3), 3);
}

TEST_F(PreferencesTest, OnlyOneProcessMayUseTheFolder) {
  EXPECT_TRUE(LockFolder(folder));
  EXPECT_FALSE(LockFolder(folder));
}

TEST_F(PreferencesTest, DamagedFileIsReplacedByThePreviousOne) {
  for (int i = 1; i <= 2; ++i) {
    Preferences::SetInt("number", i);
    Preferences::Flush();
  }
  std::ofstream(folder / "preferences.json") << "{\"numb";
  Preferences::Open(folder / "preferences.json");
  EXPECT_EQ(Preferences::GetInt("number"), 1);

  // The game also starts if a folder has taken the place of the file.
  std::filesystem::create_directory(folder / "preferences.json");
  Preferences::Open(folder / "preferences.json");
  EXPECT_EQ(Preferences::GetInt("number"), 1);

  // The previous file stays until a new one has been written completely.
  Preferences::Open(folder / "preferences.json");
  EXPECT_EQ(Preferences::GetInt("number"), 1);
}

// Flips each bit of the file: in names, in values and in the checksum.
TEST_F(PreferencesTest, SaveSurvivesAnySingleFlippedBit) {
  const std::filesystem::path file = folder / "preferences.json";
  for (const char* save : {"Level&48", "Level&49"}) {
    Preferences::SetString("SaveData", save);
    Preferences::Flush();
  }
  std::stringstream text;
  text << std::ifstream(file).rdbuf();
  const auto read = [&](const std::string& damaged) {
    std::ofstream(file) << damaged;
    Preferences::Open(file);
    return Preferences::GetString("SaveData").value_or("nothing");
  };
  for (std::size_t bit = 0; bit < text.str().size() * 8; ++bit) {
    std::string damaged = text.str();
    damaged[bit / 8] = static_cast<char>(damaged[bit / 8] ^ (1 << bit % 8));
    const std::string save = read(damaged);
    EXPECT_TRUE(save == "Level&48" || save == "Level&49") << damaged << " reads " << save;
  }

  EXPECT_EQ(read(R"({"SaveData": "Level&50"})"), "Level&50");  // earlier versions write no checksum
  std::filesystem::remove(folder / "preferences.json.previous");
  // Without a previous file, a wrong checksum is ignored.
  EXPECT_EQ(read(R"({"SaveData": "Level&51", "Sum": 1})"), "Level&51");
  Preferences::Open(file);
  EXPECT_EQ(Preferences::GetString("SaveData"), "Level&51")
      << "the value must survive a start that saves nothing";
}

}  // namespace quill
