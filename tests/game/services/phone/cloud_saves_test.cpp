// Two phones take turns with one account.
#include <fstream>

#include "engine/device/device.h"
#include "engine/device/game_services.h"
#include "engine/device/preferences.h"
#include "game/profile/save/storage.h"
#include "game/services/phone/achievements.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "tests/engine/test_folder.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

class CloudSavesTest : public GameTest {
 protected:
  CloudSavesTest() {
    PlayCloudDataManager::questions = {
        .whichGame = [this](double) { return Answer("which"); },
        .fetchOldGame = [this] { return Answer("fetch"); },
        .updateFirst = [this] { return Answer("update"); },
    };
  }
  ~CloudSavesTest() override {
    StartGameOn("");
    Preferences::Reset();
    Device::Open(Json::object(), {});
  }

  Completion<> Answer(const char* question) {
    asked += question;
    Completion<> answer;
    answer.Complete(takesCloud);
    return answer;
  }

  // Ends the current run and starts the game on this phone. The save in the cloud may replace the one on the
  // phone.
  void StartGameOn(const std::string& phone, const char* signIn = "works") {
    Storage::ForceSave();  // the run on the previous phone ends
    const auto questions = PlayCloudDataManager::questions;
    PlayCloudDataManager::Reset();
    PlayCloudDataManager::questions = questions;
    GameServices::Reset();
    Storage::Reset();
    std::filesystem::create_directories(folder / phone);
    Preferences::Open(folder / phone / "preferences.json");
    Device::Open({{"account", {{"signIn", signIn}, {"folder", (folder / "cloud").string()}}}},
                 folder / phone);
    Storage::Init();
    PlayCloudDataManager::BeginStart();
    Storage::SetInt("VersionCode", Device::GetFacts().versionCode);
    asked.clear();
    if (phone.empty()) return;
    PlayCloudDataManager::Init();
    Play(0.1);
    const auto load = PlayCloudDataManager::LoadFromCloud();
    Play(0.1);
    ASSERT_TRUE(load.HasEnded());
    const PlayCloudDataManager::LoadedSave cloud = load.await_resume();
    if (cloud.replacesLocal) Storage::GetDataAndSetSave(cloud.save);
    if (!cloud.save.empty()) PlayCloudDataManager::AllowUploadsAfterLoading(cloud);
    Storage::ForceSave();  // as scenes do while the game starts
    PlayCloudDataManager::EndStart();
  }

  // Blocks the file of the next save with a folder.
  void FillDisk(const std::string& phone) {
    std::filesystem::create_directory(folder / phone / "preferences.json.new");
  }
  void FreeDisk(const std::string& phone) {
    std::filesystem::remove(folder / phone / "preferences.json.new");
  }

  static void PlayFor(int seconds) { Storage::SetInt("TotalPlaytime", Played() + seconds); }
  static int Played() { return Storage::GetInt("TotalPlaytime"); }
  static void Save() {
    PlayCloudDataManager::TrySaveToCloud(Storage::GetSavedData());
    Play(0.1);
  }
  std::string Cloud() const {
    const auto slot = ReadJsonFile(folder / "cloud/Quillfire_autosave.json");
    return slot ? slot->at("bytes").get<std::string>() : "";
  }

  const TestFolder folder;
  std::string asked;
  bool takesCloud = true;
};

TEST_F(CloudSavesTest, GameCanBeContinuedOnAnotherPhone) {
  StartGameOn("A");
  PlayFor(100);
  Save();
  StartGameOn("A");
  EXPECT_EQ(asked, "");  // no question, since phone and cloud have the same save
  StartGameOn("B");
  EXPECT_EQ(asked, "fetch");
  EXPECT_EQ(Played(), 100);
  PlayFor(50);
  Save();
  StartGameOn("A");
  EXPECT_EQ(asked, "which");
  EXPECT_EQ(Played(), 150);
}

TEST_F(CloudSavesTest, ConflictingProgressIsNeverDroppedWithoutAsking) {
  StartGameOn("A");
  PlayFor(100);
  Save();
  StartGameOn("B");
  PlayFor(10);
  Save();
  StartGameOn("A", "fails");  // the sign-in fails without a network
  PlayFor(60);
  Save();
  takesCloud = false;
  StartGameOn("A");
  EXPECT_EQ(asked, "which");  // although this phone's game was played longer
  EXPECT_EQ(Played(), 160);
  Save();
  StartGameOn("A");
  EXPECT_EQ(asked, "");  // the player has decided already
}

TEST_F(CloudSavesTest, ProgressLostToAFullDiskComesBackFromTheCloud) {
  StartGameOn("A");
  PlayFor(100);
  Save();
  FillDisk("A");
  for (const int all : {110, 120}) {
    PlayFor(10);
    Save();
    StartGameOn("A");
    EXPECT_EQ(asked, "");
    EXPECT_EQ(Played(), all);
  }
  PlayFor(10);
  Save();
  StartGameOn("");
  FreeDisk("A");
  StartGameOn("A", "fails");
  PlayFor(1);
  takesCloud = false;
  StartGameOn("A");
  EXPECT_EQ(asked, "which");  // each save has progress that the other one lacks
  EXPECT_EQ(Played(), 101);
}

TEST_F(CloudSavesTest, SameQuestionIsNotAskedTwice) {
  StartGameOn("A");
  PlayFor(100);
  Save();
  StartGameOn("B");
  PlayFor(200);
  Save();
  takesCloud = false;
  StartGameOn("A");
  EXPECT_EQ(asked, "which");
  StartGameOn("A");
  EXPECT_EQ(asked, "");  // the cloud's save hasn't changed since the player decided
  EXPECT_EQ(Played(), 100);
}

TEST_F(CloudSavesTest, LateSignInOnlyOverwritesACloudSaveFromTheSamePhone) {
  StartGameOn("A");
  PlayFor(100);
  Save();
  const auto start = [this](const char* phone) {
    StartGameOn(phone, "fails");
    Device::ReplaceSettings("account", {{"signIn", "works"}, {"folder", (folder / "cloud").string()}});
    PlayCloudDataManager::Init();
    Play(0.1);
  };
  start("A");
  PlayFor(50);
  Save();
  const std::string latest = Cloud();
  EXPECT_NE(latest.find("TotalPlaytime&150"), std::string::npos);
  start("B");
  PlayFor(10);
  Save();
  EXPECT_EQ(Cloud(), latest);  // the save of another phone, about which the player hasn't decided
}

TEST_F(CloudSavesTest, CloudSaveIsNotOverwrittenUntilThePlayerCanBeAsked) {
  StartGameOn("A");
  PlayFor(100);
  Save();
  const std::string before = Cloud();
  const auto screen = std::exchange(PlayCloudDataManager::questions, {});
  StartGameOn("B");
  PlayFor(10);
  Save();
  EXPECT_EQ(Cloud(), before);
  EXPECT_TRUE(PlayCloudDataManager::IsCloudSaveUndecided());  // so the menu will ask
  PlayCloudDataManager::questions = screen;
  StartGameOn("B");
  EXPECT_EQ(Played(), 100);
}

TEST_F(CloudSavesTest, OnlyThePhoneThatSignedInLastWrites) {
  StartGameOn("A");
  PlayFor(100);
  Save();
  const std::string before = Cloud();
  std::filesystem::copy_file(folder / "cloud/Quillfire_Device_ID.json", folder / "id");
  std::ofstream(folder / "cloud/Quillfire_Device_ID.json") << R"({"bytes": "another"})";
  PlayFor(100);
  Save();
  EXPECT_EQ(Cloud(), before);
}

TEST_F(CloudSavesTest, CloudSavesThatAreBrokenOrFromANewerVersionAreNotLoaded) {
  StartGameOn("A");
  PlayFor(100);
  Save();
  std::ofstream(folder / "cloud/Quillfire_autosave.json")
      << R"({"bytes": "{\"s\": torn", "playedSeconds": 900})";
  StartGameOn("A");
  EXPECT_EQ(asked, "");
  EXPECT_EQ(Played(), 100);
  Storage::SetInt("VersionCode", Device::GetFacts().versionCode + 1);  // as a newer version would
  Save();
  const std::string newer = Cloud();
  EXPECT_NE(newer.find("VersionCode"), std::string::npos);

  StartGameOn("B");
  EXPECT_EQ(asked, "update");
  PlayFor(5);
  Save();
  EXPECT_EQ(Cloud(), newer);
}

TEST_F(CloudSavesTest, ReturningToTheCloudSaveAlwaysNeedsConfirmation) {
  StartGameOn("A");
  PlayFor(100);
  Save();
  PlayFor(10);
  const auto load = PlayCloudDataManager::LoadFromCloud(10, true);
  Play(0.1);
  EXPECT_EQ(asked, "which");
  ASSERT_TRUE(load.await_resume().replacesLocal);
  Storage::GetDataAndSetSave(load.await_resume().save);
  PlayCloudDataManager::AllowUploadsAfterLoading(load.await_resume());
  StartGameOn("A");
  EXPECT_EQ(asked, "");
  EXPECT_EQ(Played(), 100);
}

TEST_F(CloudSavesTest, AccountCountsAsLostAfterAFailedSignInButNotAfterSigningOut) {
  StartGameOn("A", "fails");
  EXPECT_FALSE(PlayCloudDataManager::HasLostAccount())
      << "a player who has never signed in can't have lost an account";
  StartGameOn("A");
  StartGameOn("A", "fails");
  EXPECT_TRUE(PlayCloudDataManager::HasLostAccount());
  StartGameOn("A");
  EXPECT_FALSE(PlayCloudDataManager::HasLostAccount());
  PlayCloudDataManager::SignOut();
  EXPECT_FALSE(PlayCloudDataManager::TrySaveToCloud(Storage::GetSavedData()).await_resume());
  StartGameOn("A", "fails");
  EXPECT_FALSE(PlayCloudDataManager::HasLostAccount());
}

TEST_F(CloudSavesTest, AchievementIsReportedOnceAndOnlyWhenSignedIn) {
  std::string story;
  const auto report = [&] {
    PlayCloudDataManager::CompleteAchievement("deed", {.started = [&] { story += "started "; },
                                                       .succeeded = [&] { story += "done "; },
                                                       .failed = [&] { story += "failed "; }});
    Play(0.1);
  };
  StartGameOn("A", "fails");
  report();
  EXPECT_EQ(story, "") << "without a sign-in, the achievement must not be reported";
  StartGameOn("A");
  for (int i = 0; i < 2; ++i) report();
  EXPECT_EQ(story, "started done ");
}

}  // namespace
}  // namespace quill
