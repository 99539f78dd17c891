#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/offers/gear_purchasing_connect.h"
#include "game/screens/offers/pack_received_popup.h"
#include "game/screens/offers/packs_popup.h"
#include "game/services/store/purchases.h"
#include "game/ui/scenes/scenes_loader.h"
#include "tests/game/game_test.h"

namespace quill {

class RestoreTest : public GameTest {
 protected:
  RestoreTest() {
    Store({{"start", "fails"}});
    Add<PlayerProgress>().Init();
    Add<Purchases>();
    ScenesLoader::CurrentScene = Scene::Shop;
  }
  ~RestoreTest() override {
    Purchases::Store().reset();
    Device::Open(Json::object(), {});
    ScenesLoader::CurrentScene = Scene::GDPRScene;
  }

  static void Store(const Json& script) { Device::Open({{"store", script}}, {}); }
  static bool IsAsking() { return GearPurchasingConnect::Instance(); }
};

TEST_F(RestoreTest, RestoredPurchasesAreShownInTheMenu) {
  Store({{"after", 3}});
  Purchases::Instance()->Open();
  Play(4);
  Purchases::Instance()->Buy(PurchaseType::MagicPack);
  Play(4);
  Storage::Reset();  // the save is lost
  Storage::Init();
  GearPurchasingConnect::ShowGear();
  Play(2);
  EXPECT_TRUE(IsAsking());
  Play(2);
  EXPECT_TRUE(PlayerProgress::IsBought(PurchaseType::MagicPack));
  EXPECT_FALSE(IsAsking());
  EXPECT_EQ(ScenesLoader::CurrentScene, Scene::MainMenu);
}

TEST_F(RestoreTest, PackOnDisplayIsNoLongerOfferedOnceItIsRestored) {
  Store(Json::object());
  Purchases::Instance()->Buy(PurchaseType::MagicPack);
  Play(1);
  Storage::Reset();  // the save is lost
  Storage::Init();
  const auto* packs = Assets::Instantiate("NukePackPopup"_template)->Get<PacksPopup>();
  Play(0.1);
  Purchases::PackRequested.Raise(PurchaseType::MagicPack);
  Play(1);
  EXPECT_TRUE(packs->isOpen);
  Purchases::Instance()->Open();
  Play(1);
  EXPECT_TRUE(PlayerProgress::IsBought(PurchaseType::MagicPack));
  EXPECT_FALSE(packs->isOpen);
}

TEST_F(RestoreTest, LevelContinuesAfterPurchasesAreRestored) {
  ScenesLoader::CurrentScene = Scene::Level;
  Purchases::hasUnannouncedPurchase = true;
  GearPurchasingConnect::ShowGear();
  Play(10);
  EXPECT_FALSE(IsAsking());
  EXPECT_EQ(ScenesLoader::CurrentScene, Scene::Level);
  EXPECT_TRUE(Purchases::hasUnannouncedPurchase);  // so that the menu will show the restored purchases
}

TEST_F(RestoreTest, PurchaseThatArrivesDuringAFightDoesNotInterruptIt) {
  ScenesLoader::CurrentScene = Scene::Level;
  const auto* popup = Assets::Instantiate("PackReceivedPopup"_template)->Get<PackReceivedPopup>();
  Play(0.1);
  Purchases::hasUnannouncedPurchase = true;
  Purchases::Bought.Raise(PurchaseType::MagicPack);
  EXPECT_FALSE(popup->isOpen);
  EXPECT_TRUE(Purchases::hasUnannouncedPurchase);  // so that the menu will announce it
  Purchases::Bought.Raise(PurchaseType::CrystalsFor2);
  EXPECT_FALSE(Purchases::hasUnannouncedPurchase) << "the menu must not call new gems a restored purchase";
}

TEST_F(RestoreTest, MenuAnnouncesAPackByNameThatArrivedInALevelWithoutAShop) {
  Store(Json::object());
  ScenesLoader::CurrentScene = Scene::Level;
  Purchases::Instance()->Buy(PurchaseType::MagicPack);
  Play(1);
  ScenesLoader::CurrentScene = Scene::MainMenu;
  const auto* popup = Assets::Instantiate("PackReceivedPopup"_template)->Get<PopUp>();
  const auto* restored = Assets::Instantiate("RestoredPopup"_template)->Get<PopUp>();
  Play(0.1);
  EXPECT_TRUE(popup->isOpen);
  EXPECT_FALSE(restored->isOpen) << "the menu must not call a new pack a restored purchase";
}

TEST_F(RestoreTest, RestoringPurchasesTakesTenSecondsAtMost) {
  for (const Json& store : {Json{{"after", 60}}, Json{{"start", "fails"}}, Json::object()}) {
    Store(store);
    GearPurchasingConnect::ShowGear();
    Play(1);
    EXPECT_TRUE(IsAsking());
    Play(9.1);
    EXPECT_FALSE(IsAsking()) << store;
    EXPECT_EQ(ScenesLoader::CurrentScene, Scene::Shop);
  }
}

}  // namespace quill
