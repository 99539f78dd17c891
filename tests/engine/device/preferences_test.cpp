#include "engine/device/preferences.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/device/files.h"
#include "tests/engine/test_folder.h"

namespace quill {

class PreferencesTest : public testing::Test {
 protected:
  void SetUp() override { Preferences::Open(folder / "preferences.json"); }
  void TearDown() override { Preferences::Reset(); }
  const TestFolder folder;
};

TEST_F(PreferencesTest, KeepWhatWasFlushed) {
  Preferences::SetString("text", "a \"b\" ü\n");
  Preferences::SetInt("number", -7);
  EXPECT_TRUE(Preferences::Flush());
  Preferences::SetInt("number", 8);

  Preferences::Open(folder / "preferences.json");
  EXPECT_EQ(Preferences::GetString("text"), "a \"b\" ü\n");
  EXPECT_EQ(Preferences::GetInt("number"), -7);
  EXPECT_EQ(Preferences::GetInt("other", 3), 3);
}

TEST_F(PreferencesTest, OnlyOneMayWriteThem) {
  EXPECT_TRUE(TakeForThisProcess(folder));
  EXPECT_FALSE(TakeForThisProcess(folder));
}

TEST_F(PreferencesTest, ADamagedFileGivesWayToTheOneBefore) {
  for (int i = 1; i <= 2; ++i) {
    Preferences::SetInt("number", i);
    Preferences::Flush();
  }
  std::ofstream(folder / "preferences.json") << "{\"numb";
  Preferences::Open(folder / "preferences.json");
  EXPECT_EQ(Preferences::GetInt("number"), 1);

  // Nor does a folder in its place keep the game from starting.
  std::filesystem::create_directory(folder / "preferences.json");
  Preferences::Open(folder / "preferences.json");
  EXPECT_EQ(Preferences::GetInt("number"), 1);

  // The one before stays until a new one is whole.
  Preferences::Open(folder / "preferences.json");
  EXPECT_EQ(Preferences::GetInt("number"), 1);
}

}  // namespace quill
