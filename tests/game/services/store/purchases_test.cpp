#include "game/services/store/purchases.h"

#include "engine/data/random.h"
#include "engine/device/preferences.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/profile/progress/subscriptions_manager.h"
#include "game/profile/save/save_text.h"
#include "game/services/store/products.h"
#include "tests/game/game_test.h"

namespace quill {

// Simulates the store. It keeps paid orders independently of the game and its disk, and reports each order
// until the game has confirmed it.
class PaidOrders final : public StoreProvider {
 public:
  void Open(std::function<void(bool opened)> answered) override {
    answered(hasNetwork);
    for (std::size_t i = 0; hasNetwork && i < orders.size(); ++i) Tell(i);
  }
  void Buy(const std::string& product) override {
    Pay(product);
    answered();
  }
  std::string PriceOf(const std::string&) const override { return {}; }

  void Pay(const std::string& product) { orders.push_back({std::to_string(1000 + paid++), product}); }
  void Tell(std::size_t number) {
    if (deliver(orders[number]) && hears) orders[number].isOwned = true;
  }

  std::vector<Order> orders;
  int paid = 0;
  bool hears = true;  // whether the game's confirmations arrive
  bool hasNetwork = true;
};

class PurchasesTest : public GameTest {
 protected:
  PurchasesTest() {
    Purchases::Store() = std::make_unique<PaidOrders>();
    Begin();
  }
  ~PurchasesTest() override { Purchases::Store().reset(); }

  // Simulates a new process: only the disk and the store keep their state.
  static void Begin() {
    World::Reset();
    Storage::Reset();
    Add<PlayerProgress>().Init();
    Add<Purchases>();
  }
  static PaidOrders& Store() { return static_cast<PaidOrders&>(*Purchases::Store()); }
  static PlayerProgress& Player() { return *PlayerProgress::Instance(); }
};

TEST_F(PurchasesTest, EachOrderIsDeliveredOnceWhereverTheGameIsKilled) {
  std::vector<const Product*> sold;
  for (const Product& each : AllProducts())
    if (each.items.empty() && each.gold + each.gems > 0) sold.push_back(&each);
  std::int64_t gold = 0, gems = 0;
  Random::Stream random(7);
  for (int i = 0; i < 200; ++i) {
    const Product& product = *sold[random.Range(0, static_cast<int>(sold.size()))];
    gold += product.gold;
    gems += product.gems;
    Store().Pay(product.id);
    const auto disk = Preferences::GetString("SaveData");
    switch (random.Range(0, 5)) {
      case 0:  // the game is killed before the store reports the order
        Begin();
        break;
      case 1:  // the game is killed before it saves the order
        Store().hears = false;
        Store().Tell(Store().orders.size() - 1);
        Preferences::SetString("SaveData", *disk);
        Store().hears = true;
        Begin();
        break;
      case 2:  // the game is killed between the save and the confirmation
        Store().hears = false;
        Store().Tell(Store().orders.size() - 1);
        Store().hears = true;
        Begin();
        break;
      case 3:  // the store reports the order twice
        Store().Tell(Store().orders.size() - 1);
        Store().Tell(Store().orders.size() - 1);
        break;
      default:  // nothing goes wrong
        Store().Tell(Store().orders.size() - 1);
    }
    ASSERT_EQ(Player().Gold(), gold) << i;
    ASSERT_EQ(Player().Gems(), gems) << i;
  }
}

TEST_F(PurchasesTest, LargerPackWithTheSameItemIsOfferedAsWell) {
  World::Reset();
  Storage::SetInt("PassedLevels", 110);
  Add<PlayerProgress>().Init();
  Weapon* plasma = Player().weaponsManager.Find(&Weapon::weaponType, "DoomBazooka"_template);
  EXPECT_EQ(PacksWith(plasma),
            (std::vector{PurchaseType::PlasmaPack, PurchaseType::PlasmaLauncherExpensive}));
}

TEST_F(PurchasesTest, OwnerOfOnePieceIsStillOfferedTheSet) {
  const Product& pack = *FindProduct(PurchaseType::SpecialistPack);
  for (const AnyItem& each : pack.Items()) {
    Player().Give({.items = {each}});
    const bool isArmour = std::holds_alternative<Armor*>(each);
    EXPECT_EQ(PacksWith(each), isArmour ? std::vector{pack.type} : std::vector<PurchaseType>{});
  }
  Purchases::Instance()->Buy(pack.type);
  Store().Tell(0);
  for (const AnyItem& each : pack.Items()) EXPECT_TRUE(PacksWith(each).empty());
}

TEST_F(PurchasesTest, AssaultPackIsForSaleFromTheSecondLaunchOn) {
  const auto isForSale = [] { return FindProduct(PurchaseType::AssaultPack)->IsForSale(); };
  PlayerProgress::hasStartedBefore = false;
  EXPECT_FALSE(isForSale());
  PlayerProgress::hasStartedBefore = true;
  EXPECT_TRUE(isForSale());
}

TEST_F(PurchasesTest, GemButtonsCanBeChangedRemotely) {
  auto& shop = RemoteData::CrystalsShopConfig.emplace();
  shop.DefaultPurchases["1"].CrystalsCount = 999;
  shop.DefaultPurchases["2"].IapType = "crystals_for_10";
  shop.DefaultPurchases["5"].CrystalsCount = 3000;
  shop.Sale3.emplace().IapType = "crystals_for_8_discount";
  for (const auto& [id, gems] : std::map<std::string, int>{{"crystals_for_2", 999},
                                                           {"crystals_for_5", 500},    // no longer sold
                                                           {"crystals_for_10", 1100},  // sold by two buttons
                                                           {"crystals_for_8_discount", 1100},
                                                           {"crystals_for_20_discount", 3000}})
    EXPECT_EQ(FindProduct(id)->Gems(), gems) << id;
  EXPECT_EQ(GemButtons().at("3").discount, "-10%") << "the badge must stay if only the product is replaced";
  shop.Sale5.emplace().CrystalsCount = 3500;
  EXPECT_EQ(FindProduct(PurchaseType::CrystalsFor20DSC)->Gems(), 3500);
  EXPECT_EQ(FindProduct(PurchaseType::CrystalsFor20)->Gems(), 3000);
  RemoteData::CrystalsShopConfig.reset();
}

TEST_F(PurchasesTest, OrderThatCannotBeSavedStaysWithTheStore) {
  Preferences::Open("/proc/nowhere/preferences.json");
  Begin();
  Purchases::Instance()->Buy(PurchaseType::CrystalsFor2);
  Store().Tell(0);
  EXPECT_FALSE(Store().orders[0].isOwned);
  EXPECT_FALSE(Storage::IsSafe());

  Preferences::Reset();  // the disk has space again
  Begin();
  EXPECT_EQ(Player().Gems(), FindProduct(PurchaseType::CrystalsFor2)->gems);
  EXPECT_TRUE(Store().orders[0].isOwned);
}

// Older versions saved purchases under different keys, and may have been killed before the store received the
// confirmation.
TEST_F(PurchasesTest, PurchasesOfOlderVersionsAreNotDeliveredAgain) {
  const Product& pack = *FindProduct(PurchaseType::SpecialistPack);
  for (const char* note :
       {"IsSpecialistPackBought", "SpecialistPack_purchased_cache", "iap_purchased_SpecialistPack"})
    for (const bool hasHeard : {true, false}) {
      Preferences::Reset();
      Purchases::Store() = std::make_unique<PaidOrders>();
      Begin();
      Storage::SetInt(note, 1);
      Player().Give({.items = pack.Items(), .noAds = pack.noAds});
      EXPECT_FALSE(pack.IsForSale()) << note;
      Storage::ForceSave();
      Store().Pay(pack.id);
      Store().orders[0].isOwned = hasHeard;
      Begin();
      Begin();
      EXPECT_EQ(Player().Gold(), 0) << note << hasHeard;
      EXPECT_EQ(Player().Gems(), 0) << note << hasHeard;
      EXPECT_FALSE(Purchases::hasUnannouncedPurchase) << note;
    }
}

TEST_F(PurchasesTest, PurchasesOfOlderVersionsSurviveSwitchingToAnotherSave) {
  const Product& pack = *FindProduct(PurchaseType::SpecialistPack);
  Storage::SetInt("SpecialistPack_purchased_cache", 1);
  const std::string orders = SerializeDictionary({{"1000", pack.id}});
  Purchases::ImportOrders(orders);
  for (const AnyItem& each : pack.Items()) EXPECT_TRUE(PlayerProgress::Owns(each));
  const std::int64_t gems = Player().Gems();
  Purchases::ImportOrders(orders);
  EXPECT_EQ(Player().Gems(), gems);
}

TEST_F(PurchasesTest, PackRefundsOwnedItemsAndIsRestoredOnANewDevice) {
  const Product& pack = *FindProduct(PurchaseType::SpecialistPack);
  const std::vector<AnyItem> items = pack.Items();
  ASSERT_EQ(items.size(), 3u);
  Player().Give({.items = {items[1]}});
  Purchases::Instance()->Buy(pack.type);
  Store().Tell(0);
  EXPECT_EQ(Player().Gold(), ItemOf(items[1]).price);
  EXPECT_EQ(Player().Gems(), pack.gems);
  EXPECT_TRUE(Player().IsEquipped(items[0]));
  EXPECT_FALSE(pack.IsForSale());

  Preferences::Reset();
  Begin();
  EXPECT_EQ(Player().Gold(), 0);
  EXPECT_FALSE(pack.IsForSale());
  for (const AnyItem& each : pack.Items()) EXPECT_TRUE(PlayerProgress::Owns(each));
}

TEST_F(PurchasesTest, ItemsOfAPackAreEquipped) {
  PlayerProgress& player = Player();
  for (const int weapon : {1, 2})
    player.Give({.items = {player.weaponsManager.ItemById(weapon)}, .equips = true});
  player.Give(
      {.items = {player.armorsManager.ItemById(0), player.armorsManager.ItemById(1)}, .equips = true});
  for (const PurchaseType pack : {PurchaseType::DestructionPack, PurchaseType::SpecialistPack}) {
    Purchases::Instance()->Buy(pack);
    Store().Tell(Store().orders.size() - 1);
    for (const AnyItem& each : FindProduct(pack)->Items())
      EXPECT_TRUE(player.IsEquipped(each)) << ItemOf(each).name;
  }
  Purchases::Instance()->Buy(PurchaseType::PrincessPack);
  Store().Tell(Store().orders.size() - 1);
  EXPECT_EQ(player.GetPet()->petType, "Hatter"_template);  // the first of the pack's three pets
}

// The player has bought the pack on another device.
TEST_F(PurchasesTest, RestoredPackIsNotBoughtAgain) {
  const Product& pack = *FindProduct(PurchaseType::SpecialistPack);
  Store().hasNetwork = false;
  Begin();
  Store().Pay(pack.id);
  Store().hasNetwork = true;
  Purchases::Instance()->Buy(pack.type);
  EXPECT_TRUE(PlayerProgress::IsBought(pack.type));
  EXPECT_EQ(Store().orders.size(), 1u);
}

TEST_F(PurchasesTest, MembershipGivesItsSetOnlyOnce) {
  for (int month = 0; month < 2; ++month) {
    Purchases::Instance()->Buy(PurchaseType::MonthlySubscription);
    Store().Tell(month);
    EXPECT_TRUE(SubscriptionsManager::HasChest());
    EXPECT_FALSE(PurchaiseIAP::IsAdsEnabled());
    EXPECT_EQ(Player().Gold(), 0);
    for (const AnyItem& each : FindProduct(PurchaseType::MonthlySubscription)->Items())
      EXPECT_TRUE(PlayerProgress::Owns(each));
  }
  SubscriptionsManager::lastChest = "7/23/2036";  // saved while the clock was wrong
  EXPECT_TRUE(SubscriptionsManager::HasChest());
}

}  // namespace quill
