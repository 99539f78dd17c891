// Phones may kill the game at any moment. Afterwards the player must be able to continue as if nothing had
// happened.
#include <fcntl.h>
#include <gtest/gtest.h>

#include <csignal>
#include <thread>

#include "engine/data/random.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/render/sprite.h"
#include "engine/ui/interface.h"
#include "game/devtools/driver.h"
#include "game/devtools/forks.h"
#include "game/devtools/script_variables.h"
#include "game/profile/save/save_text.h"
#include "game/profile/save/storage.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "tests/engine/test_folder.h"

namespace {

int* writesToLive = nullptr;  // how many more writes until the game is killed; in memory shared by all forks

}  // namespace

// Overrides rename(), which puts each newly written file in the place of the old one, so that tests can kill
// the game there. Other moments needn't be tested, because the saved data changes only in these calls.
extern "C" int rename(const char* from, const char* to) noexcept {
  if (writesToLive && --*writesToLive == 0) kill(getpid(), SIGKILL);
  return renameat(AT_FDCWD, from, AT_FDCWD, to);
}

namespace quill {
namespace {

int CountPaidStoreOrders() {
  const std::string paid = Purchases::paidOrders;
  return static_cast<int>(DeserializeDictionary(paid).size());
}

// A simulated player on one device. After a restart, the player skips the steps that are already done.
class Player {
 public:
  explicit Player(const std::filesystem::path& phone) : phone(phone) {
    game.Open(phone, 1);
    Device::ReplaceSettings("account", {{"signIn", "works"}, {"folder", phone.parent_path() / "cloud"}});
    Device::ReplaceSettings("store", {{"deferredFor", 0.1}});  // seconds until an order is paid
  }

  void WinALevel() {
    if (Storage::GetInt("PassedLevels") > 0) return;
    game.RequestLevel("1");
    Shoot({540, 750});
    Click("NextStageBtn");
    Until("stage", "2");
    game.RunFor(4);
    Shoot({540, 830});
    Click("EndLevelBtn");
    Until("result", "won");
  }

  void TakeRewardAndBuy() {
    Until("scene", "MainMenu");
    if (Storage::GetInt("DailyOpened") == 0) Click("getRewardBtn");
    Buy(1);
  }

  void TakeRewardAndBuyOnFullDisk() {
    Until("popup", "DailyRewardsPopup");
    std::filesystem::create_directory(phone / "preferences.json.new");  // blocks the next save file
    TakeRewardAndBuy();
    game.RunFor(1);  // uploads the save to the cloud
  }

  void FetchOldGameAndBuy() {
    if (IsAsked("downloadProgressBtn")) Click("downloadProgressBtn");
    Until("scene", "MainMenu");
    Buy(2);
  }

  void BuyWithoutNetwork() {
    Device::ReplaceSettings("account", {{"signIn", "fails"}});
    Until("scene", "MainMenu");
    Buy(2);
  }

  void KeepThisGame() { Choose("currentProgressBtns1"); }
  void TakeTheOtherGame() { Choose("oldSaveBtns1"); }

 private:
  void Shoot(Vec2 pull) {
    Until("aiming", "yes");
    game.Press({900, 500});
    game.Pull(pull, 0.4);
    game.LiftFinger();
    Until("enemies", "0");
  }

  void Buy(int orders) {
    if (CountPaidStoreOrders() < orders) {
      Purchases::Instance()->Buy(PurchaseType::CrystalsFor2);
      Click("YesBtn");
    }
    Check(game.Until(5, [=] { return CountPaidStoreOrders() == orders; }), "no order has come");
  }

  void Choose(const char* which) {
    if (IsAsked(which)) {
      Click(which);
      Click("yesBtn");
    }
    Until("scene", "MainMenu");
    game.RunFor(1);  // uploads the save to the cloud
  }

  bool IsAsked(const char* answer) {
    bool isAsked = false;
    game.Until(10, [&] {
      Vec2 at;
      std::string reason;
      isAsked = Interface::FindClickPoint(answer, at, reason);
      return isAsked || FindScriptVariable("scene")->read() == "MainMenu";
    });
    return isAsked;
  }

  void Until(const char* what, const char* wanted) {
    Check(game.Until(10, [=] { return MatchesScriptCondition(FindScriptVariable(what)->read(), wanted); }),
          what);
  }

  void Click(const char* button) {
    std::string reason;
    Check(game.Click(button, reason), button + (": " + reason));
  }

  static void Check(bool holds, const std::string& otherwise) {
    if (holds) return;
    std::cerr << "The player is stuck: " << otherwise << std::endl;
    _exit(1);
  }

  std::filesystem::path phone;
  Driver game;
};

// What the player does on one device before changing to another one.
struct Session {
  const char* device;
  void (Player::*play)();
  int orders;  // number of paid orders that the device knows of at the end
};

constexpr Session day[] = {
    {"phone", &Player::WinALevel, 0},           {"phone", &Player::TakeRewardAndBuy, 1},
    {"tablet", &Player::FetchOldGameAndBuy, 2}, {"phone", &Player::BuyWithoutNetwork, 2},
    {"phone", &Player::TakeTheOtherGame, 3},    {"tablet", &Player::KeepThisGame, 3},
};

struct Outcome {
  std::int64_t gold = 0, gems = 0;
  int levels = 0, rewards = 0, orders = 0;
  int writes = 0;  // number of files written

  auto Owned() const { return std::tuple(gold, gems, levels, rewards, orders); }
};

// Plays the session to its end, although the game is killed before write number `firstKill` (0: never). If
// `isKilledAgain`, the game is also killed at random writes after each restart.
Outcome PlayToTheEnd(const Session& session, const std::filesystem::path& device, int firstKill,
                     bool isKilledAgain) noexcept {
  std::filesystem::create_directories(device);
  void* shared = mmap(nullptr, sizeof(int), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  writesToLive = new (shared) int(firstKill);
  Random::Stream chance(firstKill);
  for (int end = SIGKILL; end != 0;) {
    if (fork() == 0) {
      (Player(device).*session.play)();
      _exit(0);
    }
    wait(&end);
    if (end != 0 && end != SIGKILL) return {};
    if (end == SIGKILL) *writesToLive = isKilledAgain ? chance.Range(1, 30) : 0;
  }
  Preferences::Open(device / "preferences.json");
  return {.gold = Storage::GetLong("PlayerGold"),
          .gems = Storage::GetLong("PlayerGems"),
          .levels = Storage::GetInt("PassedLevels"),
          .rewards = Storage::GetInt("DailyOpened"),
          .orders = CountPaidStoreOrders(),
          .writes = -*writesToLive};
}

// QUILL_KILLS=1000 runs the long version.
TEST(KilledGameTest, KillingTheProcessNeitherLosesNorDuplicatesProgress) {
  const char* wanted = std::getenv("QUILL_KILLS");
  const std::size_t wantedRuns = wanted ? std::atoi(wanted) / std::size(day) : 0;
  const TestFolder folder;
  const std::filesystem::path before = folder / "before", calmly = folder / "0";
  std::filesystem::create_directory(before);
  Sprites::Exists("");  // loads the atlas once for all forks
  for (const Session& session : day) {
    const auto playRun = [&](std::size_t run, std::size_t firstKill, bool isKilledAgain) {
      const std::filesystem::path devices = folder / std::to_string(run);
      std::filesystem::copy(before, devices, std::filesystem::copy_options::recursive);
      const Outcome outcome =
          PlayToTheEnd(session, devices / session.device, static_cast<int>(firstKill), isKilledAgain);
      if (run > 0) std::filesystem::remove_all(devices);
      return outcome;
    };
    const Outcome calm = InForks<Outcome>(1, 1, [&](std::size_t) { return playRun(0, 0, false); })[0];
    const std::size_t writes = calm.writes;
    ASSERT_GT(writes, 0u);
    EXPECT_EQ(calm.orders, session.orders);
    EXPECT_EQ(calm.gems, session.orders * FindProduct(PurchaseType::CrystalsFor2)->gems);
    const std::vector<Outcome> killed =
        InForks<Outcome>(std::max(writes, wantedRuns), std::thread::hardware_concurrency(),
                         [&](std::size_t run) { return playRun(run + 1, run % writes + 1, run >= writes); });
    for (std::size_t run = 0; run < killed.size(); ++run)
      EXPECT_EQ(killed[run].Owned(), calm.Owned()) << "killed before write " << run % writes + 1;
    std::filesystem::remove_all(before);
    std::filesystem::rename(calmly, before);
  }
}

TEST(KilledGameTest, ProgressSurvivesAFullDisk) {
  const TestFolder folder;
  const std::filesystem::path phone = folder / "phone";
  Sprites::Exists("");
  const auto playSession = [&](void (Player::*play)()) {
    return InForks<Outcome>(1, 1, [&](std::size_t) {
      return PlayToTheEnd({"phone", play, 0}, phone, 0, false);
    })[0];
  };
  playSession(&Player::WinALevel);
  const Outcome full = playSession(&Player::TakeRewardAndBuyOnFullDisk);
  EXPECT_EQ(full.levels, 1);
  EXPECT_EQ(full.rewards, 0);
  std::filesystem::remove(phone / "preferences.json.new");
  // KeepThisGame() answers the question which game to keep, but this question must not appear.
  const Outcome next = playSession(&Player::KeepThisGame);
  EXPECT_EQ(next.levels, 1);
  EXPECT_EQ(next.rewards, 1);
  EXPECT_EQ(next.orders, 1);
  EXPECT_EQ(next.gems, FindProduct(PurchaseType::CrystalsFor2)->gems);
}

}  // namespace
}  // namespace quill
