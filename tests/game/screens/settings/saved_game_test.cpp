#include "game/screens/settings/saved_game.h"

#include "engine/device/device.h"
#include "engine/device/store.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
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
  Play(1);
  ASSERT_FALSE(PurchaiseIAP::IsAdsEnabled());
  EXPECT_TRUE(SavedGame::TakeOver(elsewhere));
  EXPECT_FALSE(PurchaiseIAP::IsAdsEnabled());
}

}  // namespace
}  // namespace quill
