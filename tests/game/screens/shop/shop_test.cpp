#include "engine/anim/figure.h"
#include "engine/assets/scenes.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/weapons/player_weapon.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/openings.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/offers/pack_received_popup.h"
#include "game/screens/shop/items/shop_element.h"
#include "game/screens/shop/shop_manager.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/scenes/scenes_loader.h"
#include "tests/game/game_test.h"

namespace quill {

class ShopTest : public GameTest {
 protected:
  ShopTest() {
    World::KeepAcrossScenes(progress.Object());
    progress.Init();
    ScenesLoader::CurrentScene = Scene::Shop;
  }

  static void Open(const char* list) {
    Scenes::Load("Shop");
    Play(2);
    World::FindObject(list)->Get<Button>()->Click();
  }

  PlayerProgress& progress = Add<PlayerProgress>();
};

// The Volcanic Bazooka can't be bought, so the shop lists it only for its owners.
TEST_F(ShopTest, ItemNotForSaleIsListedOnceThePlayerOwnsIt) {
  Open("weaponsBtn");
  Weapon* pot = progress.weaponsManager.Find(&GameItem::name, "Volcanic Bazooka");
  const auto isThere = [&] {
    const auto cells = World::FindAll<ShopElement>();
    return std::ranges::count(cells, AnyItem(pot), [](const ShopElement* each) { return each->Item(); });
  };
  EXPECT_EQ(isThere(), 0);
  progress.Give({.items = {pot}});
  EXPECT_EQ(isThere(), 1);
  progress.Give({.items = {progress.weaponsManager.ItemById(1)}});
  EXPECT_EQ(isThere(), 1);
}

TEST_F(ShopTest, PopupAfterAPurchaseShowsTheBoughtItem) {
  constexpr double wellSeen = 150;
  Scenes::Load("Shop");
  Play(0.1);
  for (const Product& each : AllProducts()) {
    const std::vector<AnyItem> items = each.Items();
    if (items.empty()) continue;
    Purchases::Bought.Raise(each.type);
    const Sprite* wanted = Sprites::Find(each.picture.empty() ? ItemOf(items[0]).imageRef : each.picture);
    bool isSeen = false;
    for (const Image* shown : PackReceivedPopup::Instance()->Object().GetAllInChildren<Image>())
      isSeen |= shown->sprite == wanted && shown->DrawnSize().Length() > wellSeen;
    EXPECT_TRUE(isSeen) << each.id;
  }
}

TEST_F(ShopTest, DescriptionStopsSellingAnItemThatArrivesMeanwhile) {
  Open("weaponsBtn");
  Weapon* weapon = progress.weaponsManager.ItemById(2);
  ShopManager::Instance()->ShowDescription(weapon);
  const auto trialButton = [] { return World::FindObject("tryBtn")->Get<UiFrame>()->Position().x; };
  EXPECT_TRUE(World::FindObject("packsBtn"));
  EXPECT_GT(trialButton(), 0);
  progress.Give({.items = {weapon}});
  Purchases::Bought.Raise(PurchaseType::GrenadeBazookaCheap);
  EXPECT_FALSE(World::FindObject("packsBtn"));
  EXPECT_EQ(trialButton(), 0) << "the remaining button must move to the middle";
}

TEST_F(ShopTest, EveryLockOfThePetsTellsToSaveThePrincess) {
  Open("weaponsBtn");
  for (const char* hint : {"hintRescuePrincess 1", "hintRescuePrincess 2"})
    EXPECT_EQ(World::FindObject(hint)->Find("Text")->Get<Label>()->Text(),
              "First save the <color=yellow>princess</color>.")
        << hint;
}

TEST_F(ShopTest, SkillsDontCoverTheReasonForLockedPetsOnceTheMageHasPresentedThem) {
  LevelSeries::islands.SetHighestWon(OpensAfter::skills);
  PlayerProgress::HintOpenShop = true;
  Open("skillsBtn");
  EXPECT_GT(World::FindObject("hintRescuePrincess 1")->Get<Canvas>()->order,
            World::FindObject("Skills")->Find("Unit")->Get<Canvas>()->order);
}

TEST_F(ShopTest, FreeAmmunitionAppearsAtItsWeaponAtOnce) {
  Scenes::Load("Shop");
  Play(0.1);
  progress.Give({.shots = {{progress.weaponsManager.ItemById(0), 3}}});
  ASSERT_TRUE(World::FindObject("spareShots"));
  EXPECT_EQ(World::FindObject("spareShots")->Get<Label>()->Text(), "+3");
}

// A skill's mana cost depends on the pet. The shop must show the same cost as the skill book.
TEST_F(ShopTest, ManaCostOfASkillDependsOnThePet) {
  Skill* storm = progress.skillsManager.Find(&GameItem::name, "Thunder Storm");
  LevelSeries::islands.SetHighestWon(OpensAfter::skills);
  Open("skillsBtn");
  const auto cost = [&] {
    const auto cells = World::FindAll<ShopElement>();
    const auto cell =
        std::ranges::find(cells, AnyItem(storm), [](const ShopElement* each) { return each->Item(); });
    return (*cell)->Object().Find("Details/manaParent/manaCostText")->Get<Label>()->Text();
  };
  EXPECT_EQ(cost(), "5");
  Pet* snail = progress.petsManager.Find(&GameItem::name, "Snail");
  progress.Give({.items = {snail}});
  progress.Equip(snail, true);
  EXPECT_EQ(cost(), "3");
}

TEST_F(ShopTest, PreviewedItemsStayOnUntilTheListCloses) {
  Open("weaponsBtn");
  Weapon* weapon = progress.weaponsManager.ItemById(4);
  Armor* coat = progress.armorsManager.ItemById(4);
  for (const AnyItem& each : {AnyItem(weapon), AnyItem(coat)}) ShopManager::Instance()->Preview(each);
  progress.MarkAsSeen(weapon);
  const PlayerController& postman = *PlayerDynamicHolder::Player();
  const SpriteRenderer* chest = postman.Get<Figure>()->Piece(1);
  EXPECT_EQ(postman.loadout->ActiveWeapon(), weapon);
  EXPECT_TRUE(chest->sprite);
  World::FindObject("backBtn")->Get<Button>()->Click();
  EXPECT_EQ(postman.loadout->ActiveWeapon(), progress.EquippedWeapon(1));
  EXPECT_FALSE(chest->sprite);
}

TEST_F(ShopTest, PostmanHoldsTheWeaponThatWasTappedLast) {
  Open("weaponsBtn");
  const PlayerLoadout& loadout = *PlayerDynamicHolder::Player()->loadout;
  for (int i = 1; i <= 12; ++i) {
    SCOPED_TRACE(i);
    // The second tap comes at different moments of the first weapon change.
    for (const int id : {i + 12, i}) {
      ShopManager::Instance()->Preview(progress.weaponsManager.ItemById(id));
      Play(0.06 * i);
    }
    Play(1);
    EXPECT_EQ(loadout.HeldWeapon()->Weapon->id, i);
  }
}

TEST_F(ShopTest, PostmanStandsBesideTheListOnAnUnfoldedPhone) {
  const Vec2 usual = Screen::Size();
  Screen::SetSize({2400, 1080});
  Open("weaponsBtn");
  Play(1);
  const auto place = [] {
    const Rect seen = Camera::Main()->View();
    return (PlayerDynamicHolder::Instance()->Object().Position().x - seen.min.x) / seen.Size().x;
  };
  const double folded = place();
  Screen::SetSize({1600, 1200});
  Play(1);
  EXPECT_NEAR(place(), folded, 0.01);
  Screen::SetSize(usual);
}

TEST_F(ShopTest, ListsStayOutOfViewOnAnUnfoldedPhone) {
  constexpr Vec2 folded{2400, 1080}, unfolded{1104, 920};
  const Vec2 usual = Screen::Size();
  for (const Vec2 atStart : {folded, unfolded}) {
    Screen::SetSize(atStart);
    Scenes::Load("Shop");
    Play(1);
    Screen::SetSize(unfolded);
    Play(1);
    const UiFrame& plate = *World::FindObject("inventoryMenu")->Find("Panel/Plate")->Get<UiFrame>();
    EXPECT_GT(plate.GetInParents<Canvas>()->ToPixels(plate.WorldCorners()[0]).y, unfolded.y);
  }
  Screen::SetSize(usual);
}

}  // namespace quill
