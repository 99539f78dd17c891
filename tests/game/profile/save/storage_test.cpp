#include "game/profile/save/storage.h"

#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

#include "engine/device/preferences.h"
#include "game/profile/save/save_text.h"
#include "tests/engine/test_folder.h"
#include "tests/game/game_test.h"

namespace quill {

class StorageTest : public GameTest {};

TEST_F(StorageTest, SaveHasTheExpectedFormat) {
  EXPECT_EQ(Storage::SaveData(), R"({"s":"","i":"","f":""})");
  Storage::SetInt("PassedLevels", 12);
  Storage::SetBool("HintOpenShop", true);
  Storage::SetFloat("Level1", 0.71f);
  Storage::SetString("PlayerGold", "1500");
  EXPECT_EQ(Storage::SaveData(),
            R"({"s":"PlayerGold&1500","i":"PassedLevels&12|HintOpenShop&1","f":"Level1&0.71"})");
  EXPECT_EQ(ToSaveText(0.6666667f), "0.6666667");
  EXPECT_EQ(ToSaveText(0.00001f), "1E-05");
  EXPECT_EQ(ToSaveText(-7), "-7");
}

TEST_F(StorageTest, ValuesOfDifferentTypesAreIndependent) {
  Storage::SetInt("key", 5);
  EXPECT_EQ(Storage::GetString("key"), "");
  EXPECT_FALSE(Storage::GetBool("key"));
  EXPECT_TRUE(Storage::HasKey("key"));
  Storage::SetFloat("key", 1);
  Storage::SetInt("other", 6);
  Storage::DeleteKey("key");
  EXPECT_FALSE(Storage::HasKey("key"));
  EXPECT_EQ(Storage::GetInt("other"), 6);
}

TEST_F(StorageTest, ATextThatWouldBreakTheSaveIsRefused) {
  Storage::SetString("name", "good");
  Storage::SetString("name", "a&b");
  EXPECT_EQ(Storage::GetString("name"), "good");
  const std::string json = R"({"title":"Salt & Pepper | Co"})";
  Storage::SetString("json", Storage::EscapeJsonForSave(json));
  Storage::GetDataAndSetSave(Storage::SaveData());
  EXPECT_EQ(Json::parse(Storage::GetString("json")), Json::parse(json));
}

TEST_F(StorageTest, AnotherSaveIsLoadedCompletelyOrNotAtAll) {
  Storage::SetInt("gold", 1);
  for (const char* bad : {"", "no json", "[]", R"({"s":"a&b"})", R"({"s":"","i":"a&x","f":""})",
                          R"({"s":"lonely","i":"","f":""})", R"({"s":"","i":"a&99999999999","f":""})"}) {
    EXPECT_FALSE(Storage::GetDataAndSetSave(bad)) << bad;
    EXPECT_EQ(Storage::GetVersionCodeOfSavedGame(bad), -1);
  }
  EXPECT_EQ(Storage::GetInt("gold"), 1);
  const std::string other = R"({"s":"","i":"VersionCode& 31 |gold&7","f":"x&1E-05"})";
  EXPECT_EQ(Storage::GetVersionCodeOfSavedGame(other), 31);
  EXPECT_TRUE(Storage::GetDataAndSetSave(other));
  EXPECT_EQ(Storage::GetInt("gold"), 7);
  EXPECT_EQ(Storage::GetFloat("x"), 0.00001f);
}

TEST_F(StorageTest, DamagedSaveIsKeptAndItsIntactValuesAreUsed) {
  const std::string damaged = R"({"s":"PlayerGold&1500|broken","i":"PassedLevels&1x2|Rate5&1"})";
  Preferences::SetString("SaveData", damaged);
  EXPECT_EQ(Storage::GetString("PlayerGold"), "1500");
  EXPECT_TRUE(Storage::GetBool("Rate5"));
  Storage::ForceSave();
  EXPECT_EQ(Preferences::GetString("SaveDataDamaged"), damaged);
}

TEST_F(StorageTest, UnreadableSaveIsReplacedByThePreviousOne) {
  const TestFolder folder;
  Preferences::Open(folder / "preferences.json");
  Storage::SetInt("PassedLevels", 48);
  Storage::ForceSave();
  const std::string whole = Storage::SaveData();
  Preferences::SetString("SaveData", whole.substr(0, whole.size() / 2));
  Preferences::Flush();

  Storage::Reset();
  Preferences::Open(folder / "preferences.json");
  EXPECT_EQ(Storage::GetInt("PassedLevels"), 48);
}

TEST_F(StorageTest, EachDictionaryIsStoredAsOneText) {
  using Map = std::map<std::string, std::string>;
  EXPECT_EQ(SerializeDictionary({}), "");
  EXPECT_EQ(SerializeDictionary({{"a", "1"}, {"b", "-2"}}), "YSsxP2IrLTI=");
  for (const Map& map : {Map{}, Map{{"a", "1"}}, Map{{"a", "1"}, {"bc", "-22"}}, Map{{"ü&|", "333"}}})
    EXPECT_EQ(DeserializeDictionary(SerializeDictionary(map)), map);
}

// Kills the process again and again while it saves. QUILL_KILLS=300 runs the long version.
TEST_F(StorageTest, KillingTheGameNeverLosesSavedData) {
  const char* wanted = std::getenv("QUILL_KILLS");
  const int kills = wanted ? std::atoi(wanted) : 12;
  const TestFolder folder;
  int saved = 0;
  for (int run = 0; run < kills; ++run) {
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    const pid_t child = fork();
    if (child == 0) {
      Preferences::Open(folder / "preferences.json");
      for (int number = Storage::GetInt("number") + 1;; ++number) {
        Storage::SetInt("number", number);
        Storage::SetString("text", std::string(number % 5000, 'x'));
        Storage::ForceSave();
        if (::write(pipe[1], &number, sizeof(number)) < 0) _exit(1);
      }
    }
    ::close(pipe[1]);
    int number = 0;
    // Waits for the first save, so that every run makes progress.
    if (::read(pipe[0], &number, sizeof(number)) == sizeof(number)) saved = number;
    usleep(run * 997 % 5000);
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    while (::read(pipe[0], &number, sizeof(number)) == sizeof(number)) saved = number;
    ::close(pipe[0]);

    Storage::Reset();
    Preferences::Open(folder / "preferences.json");
    ASSERT_GE(Storage::GetInt("number"), saved) << "run " << run;
    ASSERT_EQ(Storage::GetString("text").size(), Storage::GetInt("number") % 5000);
    ASSERT_FALSE(Preferences::Has("SaveDataDamaged"));
  }
}

}  // namespace quill
