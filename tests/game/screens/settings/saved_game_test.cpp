#include "game/screens/settings/saved_game.h"

#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <set>
#include <sstream>

#include "engine/data/random.h"
#include "engine/device/device.h"
#include "engine/device/game_services.h"
#include "engine/device/store.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/profile/save/save_text.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

class SavedGameTest : public GameTest {
 protected:
  SavedGameTest() {
    char name[] = "/tmp/saved-game-XXXXXX";
    folder = mkdtemp(name);
    Device::Open(Json::object(), folder);
  }
  ~SavedGameTest() override {
    Purchases::Store().reset();
    Store::Reset();
    Device::Open(Json::object(), {});
    std::filesystem::remove_all(folder);
  }

  std::filesystem::path folder;
};

TEST_F(SavedGameTest, WhatWasPaidForHereStaysWithTheSaveOfAnotherPhone) {
  const std::string elsewhere = Storage::GetSavedData();
  Add<PlayerProgress>().Init();
  Purchases& purchases = Add<Purchases>();
  purchases.Buy(PurchaseType::NoAds);
  purchases.Buy(PurchaseType::CrystalsFor2);
  Play(1);
  ASSERT_FALSE(PurchaiseIAP::IsAdsEnabled());
  const std::int64_t gems = PlayerProgress::Instance()->Gems();
  ASSERT_GT(gems, 0);
  const std::string here = Storage::GetSavedData();
  EXPECT_TRUE(SavedGame::GoOnWith({elsewhere, true}));
  EXPECT_FALSE(PurchaiseIAP::IsAdsEnabled());
  EXPECT_EQ(PlayerProgress::Instance()->Gems(), gems);

  // Nor does he lose it with the save there.
  Storage::GetDataAndSetSave(elsewhere);
  PlayerProgress::Instance()->ReInitialize();
  EXPECT_FALSE(SavedGame::GoOnWith({here, false}));
  EXPECT_EQ(PlayerProgress::Instance()->Gems(), gems);
}

// Two phones play with one account. They buy, what they buy is paid sooner or later, they answer as they
// like, and are killed while they do; QUILL_KILLS=1000 for the long form.
class KilledPhonesTest : public SavedGameTest {
 protected:
  void PickUp(const std::string& phone) {
    World::Reset();
    Storage::Reset();
    PlayCloudDataManager::Reset();
    GameServices::Reset();
    Purchases::Store().reset();
    std::filesystem::create_directories(folder / phone);
    Preferences::Open(folder / phone / "preferences.json");
    const double paidAfter = chance.Range(0, 2) * 0.05;
    Device::Open({{"store", {{"deferredFor", paidAfter}}},
                  {"account", {{"signIn", "works"}, {"folder", (folder / "cloud").string()}}}},
                 folder / phone);
    const auto answer = [this] {
      ++questions;
      Completion<> answer;
      answer.Complete(chance.Range(0, 2) == 0);
      return answer;
    };
    PlayCloudDataManager::questions = {[=](double) { return answer(); }, answer, answer};
    Add<PlayerProgress>().Init();
    Add<Purchases>();
    PlayCloudDataManager::Init();
    const auto load = PlayCloudDataManager::LoadFromCloud();
    Play(0.1);
    SavedGame::GoOnWith(load.await_resume());
  }

  void PlayAndBuy() {
    constexpr std::array gems{PurchaseType::CrystalsFor2, PurchaseType::CrystalsFor5,
                              PurchaseType::CrystalsFor10};
    Storage::SetInt("TotalPlaytime", Storage::GetInt("TotalPlaytime") + 3);
    Purchases::Instance()->Buy(gems[chance.Range(0, static_cast<int>(gems.size()))]);
    Play(chance.Range(0, 6) / 60.0);
    PlayCloudDataManager::TrySaveToCloud(Storage::GetSavedData());
  }

  static std::map<std::string, std::string> Paid() {
    return DeserializeDictionary<std::map<std::string, std::string>>(
        Storage::GetString(Purchases::paidOrders));
  }

  Random::Stream chance{7};
  int questions = 0;
};

TEST_F(KilledPhonesTest, WhatWasPaidArrivesOnce) {
  const char* wanted = std::getenv("QUILL_KILLS");
  const int kills = wanted ? std::atoi(wanted) : 12;
  std::set<std::string> closed;  // orders that the store has forgotten
  for (int run = 0; run < kills; ++run) {
    const bool isAlone = run < kills / 2;
    const std::string phone = isAlone || run % 3 ? "A" : "B";
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    const pid_t child = fork();
    if (child == 0) {
      chance = Random::Stream(run);
      PickUp(phone);
      if (isAlone && questions) _exit(1);
      auto& store = *Purchases::Store();
      store.handOver = [&, handOver = store.handOver](const Order& order) {
        const bool isClosed = handOver(order);
        const std::string line = order.id + "\n";
        return isClosed && ::write(pipe[1], line.data(), line.size()) > 0;
      };
      for (;;) PlayAndBuy();
    }
    ::close(pipe[1]);
    std::string told;
    char text[4096];
    // The first order is awaited, so that every run gets somewhere.
    ssize_t size = ::read(pipe[0], text, sizeof(text));
    usleep(run * 997 % 30'000);
    kill(child, SIGKILL);
    for (; size > 0; size = ::read(pipe[0], text, sizeof(text))) told.append(text, size);
    ::close(pipe[0]);
    int end = 0;
    waitpid(child, &end, 0);
    ASSERT_TRUE(WIFSIGNALED(end)) << "run " << run << ": a needless question, or a crash";
    std::istringstream lines(told);
    for (std::string order; std::getline(lines, order);) closed.insert(order);
  }

  for (const char* phone : {"B", "A"}) {
    PickUp(phone);
    PlayCloudDataManager::TrySaveToCloud(Storage::GetSavedData());
    Play(0.2);
  }
  const auto paid = Paid();
  for (const std::string& each : closed) EXPECT_TRUE(paid.contains(each)) << each;
  std::int64_t gems = 0;
  for (const auto& [order, product] : paid) gems += FindProduct(product)->Gems();
  EXPECT_EQ(PlayerProgress::Instance()->Gems(), gems);
  EXPECT_GE(paid.size(), static_cast<std::size_t>(kills));
}

}  // namespace
}  // namespace quill
