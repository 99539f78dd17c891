#include "game/screens/settings/saved_game.h"

#include "engine/device/device.h"
#include "engine/device/store.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/services/start/permissions_manager.h"
#include "game/services/store/purchases.h"
#include "tests/engine/test_folder.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

class SavedGameTest : public GameTest {
 protected:
  SavedGameTest() { Device::Open(Json::object(), folder); }
  ~SavedGameTest() override {
    Purchases::Store().reset();
    Store::Reset();
    Device::Open(Json::object(), {});
  }

  const TestFolder folder;
};

TEST_F(SavedGameTest, PurchasesStayWhenTheSaveOfAnotherPhoneIsLoaded) {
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
  EXPECT_TRUE(SavedGame::ContinueWith({elsewhere, true}));
  EXPECT_FALSE(PurchaiseIAP::IsAdsEnabled());
  EXPECT_EQ(PlayerProgress::Instance()->Gems(), gems);

  // The purchases also stay when this phone's save is loaded after that of the other phone.
  Storage::GetDataAndSetSave(elsewhere);
  PlayerProgress::Instance()->ReInitialize();
  EXPECT_FALSE(SavedGame::ContinueWith({here, false}));
  EXPECT_EQ(PlayerProgress::Instance()->Gems(), gems);
}

TEST_F(SavedGameTest, NotificationPermissionComesFromThisPhone) {
  PermissionsManager::notificationsEnabled = true;
  const std::string elsewhere = Storage::GetSavedData();
  for (const char* permission : {"granted", "denied"}) {
    Device::Open({{"facts", {{"apiLevel", 33}}}, {"notifications", {{"permission", permission}}}}, folder);
    EXPECT_TRUE(SavedGame::ContinueWith({elsewhere, true}));
    Play(0.1);
    EXPECT_EQ(PermissionsManager::notificationsEnabled, permission == std::string("granted"));
  }
}

}  // namespace
}  // namespace quill
