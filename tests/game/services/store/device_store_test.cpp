#include "game/services/store/device_store.h"

#include <fstream>

#include "engine/data/json.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/device/web.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/reports/qyx_analytics_manager.h"
#include "game/services/start/consent.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "tests/engine/test_folder.h"
#include "tests/game/game_test.h"

namespace quill {

class DeviceStoreTest : public GameTest {
 protected:
  DeviceStoreTest() {
    Device::Open(Json::object(), folder);
    Begin();
  }
  ~DeviceStoreTest() override {
    Purchases::Store().reset();
    Consent::Reset();
    Web::Reset();
    Device::Open(Json::object(), {});
  }

  static void Begin() {
    World::Reset();
    Storage::Reset();
    Purchases::Store().reset();
    Add<PlayerProgress>().Init();
    Add<Purchases>();
    Play(0.1);
  }
  static std::int64_t Gems() { return PlayerProgress::Instance()->Gems(); }

  const TestFolder folder;
};

TEST_F(DeviceStoreTest, LatePaymentIsDeliveredOnceEvenAfterARestart) {
  const Product& product = *FindProduct(PurchaseType::CrystalsFor2);
  Device::ReplaceSettings("store", {{"deferredFor", 2}, {"thread", true}});
  Purchases::Instance()->Buy(product.type);
  Play(1.5);
  EXPECT_EQ(Gems(), 0);
  Play(1);
  EXPECT_EQ(Gems(), product.gems);

  Purchases::Instance()->Buy(product.type);
  Begin();  // paid while the game was closed
  EXPECT_EQ(Gems(), 2 * product.gems);
  EXPECT_TRUE(Purchases::hasUnannouncedPurchase) << "the menu must announce the purchase";
  Begin();
  EXPECT_EQ(Gems(), 2 * product.gems);
}

TEST_F(DeviceStoreTest, RepeatedTapsInASlowStoreBuyOnce) {
  const int gems = FindProduct(PurchaseType::CrystalsFor2)->gems;
  Device::ReplaceSettings("store", {{"after", 3}});
  const auto tap = [] {
    for (int i = 0; i < 3; ++i) {
      Purchases::Instance()->Buy(PurchaseType::CrystalsFor2);
      Play(1.1);
    }
    Play(1);
  };
  tap();
  EXPECT_EQ(Gems(), gems);
  Device::ReplaceSettings("store", {{"purchase", "fails"}});
  tap();
  Device::ReplaceSettings("store", {{"deferredFor", 60}});
  tap();
  Device::ReplaceSettings("store", Json::object());
  Purchases::Instance()->Buy(PurchaseType::CrystalsFor5);
  EXPECT_EQ(Gems(), gems + FindProduct(PurchaseType::CrystalsFor5)->gems)
      << "a failed or deferred purchase must not block the next one";
}

TEST_F(DeviceStoreTest, PaymentsAreReportedOnlyWithinTwoDaysOfThePurchase) {
  Preferences::SetInt("DatabaseInitA", 1);  // marks the device as known to the server
  Add<GDPRGoogleNative>();
  Add<QYXAnalyticsManager>();
  Play(6);
  Purchases::Instance()->Buy(PurchaseType::CrystalsFor2);
  Play(0.3);
  const std::size_t sent = Web::SentRequests().size();
  EXPECT_TRUE(Web::SentRequests().back().body.ends_with("Money=1.393000")) << Web::SentRequests().back().body;

  Device::ReplaceSettings("store", {{"deferredFor", 1}});
  Purchases::Instance()->Buy(PurchaseType::CrystalsFor30);
  Time::SetLocalTicks(Time::LocalTicks() + 3 * 24 * 3600 * Time::ticksPerSecond);
  Play(2);
  EXPECT_GT(Gems(), 4000);
  EXPECT_EQ(Web::SentRequests().size(), sent);
}

TEST_F(DeviceStoreTest, RepeatedGiftsOfTheStoreAreAllDelivered) {
  for (int times = 1; times <= 2; ++times) {
    std::ofstream(folder / "store.json")
        << Json{{"waiting", {{"crystals_for_2", fmt::format("{{\"gift\": {}}}", times)}}}};
    Begin();
    Begin();
    EXPECT_EQ(Gems(), times * FindProduct(PurchaseType::CrystalsFor2)->gems);
  }
}

TEST_F(DeviceStoreTest, ClosedStoreIsRetriedAndItsPricesReplaceTheDefaults) {
  Device::ReplaceSettings("store",
                          {{"start", "fails"}, {"prices", {{"magic_pack", 7.5}}}, {"currency", "EUR"}});
  Begin();
  EXPECT_TRUE(Purchases::Instance()->HasStoreAnswered())
      << "the game only starts when the store has answered, even with an error";
  EXPECT_EQ(Purchases::PriceOf(PurchaseType::MagicPack), "$7.99");
  Device::ReplaceSettings("store", {{"prices", {{"magic_pack", 7.5}}}, {"currency", "EUR"}});
  Purchases::Instance()->Buy(PurchaseType::MagicPack);
  EXPECT_EQ(Purchases::PriceOf(PurchaseType::MagicPack), "7.50 EUR");
  EXPECT_TRUE(PlayerProgress::IsBought(PurchaseType::MagicPack));

  Preferences::Reset();  // as after a new installation
  bool isCelebrated = false;
  Purchases::Bought.Add([&](PurchaseType) { isCelebrated = true; });
  Begin();
  EXPECT_TRUE(PlayerProgress::IsBought(PurchaseType::MagicPack));
  EXPECT_TRUE(Purchases::hasUnannouncedPurchase);
  EXPECT_FALSE(isCelebrated);
  Purchases::Bought.Clear();
}

}  // namespace quill
