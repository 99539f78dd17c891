#include "game/screens/older/shop_controller.h"

#include "engine/assets/scenes.h"
#include "engine/render/camera.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/older/item_description_menu.h"
#include "game/screens/older/pop_up_already_has_item.h"
#include "game/screens/older/shop_item.h"
#include "game/screens/older/shop_item_description.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/scenes/scenes_loader.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

// Opens the scene that the game uses, not one made for the tests.
class OlderShopTest : public GameTest {
 protected:
  OlderShopTest() {
    PlayerProgress& made = Add<PlayerProgress>();
    World::KeepAcrossScenes(made.Object());
    made.Init();
  }

  void Open(std::int64_t gold, std::int64_t gems = 0) {
    progress().Give({.gold = gold, .gems = gems});
    ScenesLoader::CurrentScene = Scene::OlderShop;
    Scenes::Load("OlderShop");
    Play(3);
  }

  static PlayerProgress& progress() { return *PlayerProgress::Instance(); }
  static Weapon& Lobber() { return *progress().weaponsManager.ItemById(1); }
  static Armor& Lid() { return *progress().armorsManager.ItemById(1); }
  static Armor& Barrel() { return *progress().armorsManager.ItemById(2); }

  static void Press(const SceneObject& parent, const char* path) {
    parent.Find(path)->Get<Button>()->Click();
    Play(1);
  }
  static SceneObject& Screen() { return ShopController::Instance()->Object(); }
  static void GoBack() { Press(Screen(), "Edges/backBtn"); }

  // Opens the page of an item, given its tab and its index in the list.
  static SceneObject& OpenPage(const std::string& tab, int number) {
    Press(Screen(), ("Edges/buttons/" + tab).c_str());
    SceneObject& panel = *Screen().Find("Edges/tabs/" + tab);
    panel.GetAllInChildren<ShopItem>()[number]->infoBtn->Click();
    Play(1);
    return panel.GetAllInChildren<ShopItemDescription>()[number]->Object();
  }
  static std::string Text(const SceneObject& page, const char* path) {
    return page.Find(path)->Get<Label>()->Text();
  }
};

TEST_F(OlderShopTest, BackClosesThePageThenTheTabThenTheShop) {
  Open(0);
  const SceneObject& page = OpenPage("Weapons", 4);
  EXPECT_TRUE(page.ActiveInHierarchy());
  EXPECT_EQ(Camera::Main()->size, 7);
  GoBack();
  EXPECT_FALSE(page.ActiveInHierarchy());
  EXPECT_TRUE(Screen().Find("Edges/tabs/Weapons")->ActiveInHierarchy());
  GoBack();
  EXPECT_FALSE(Screen().Find("Edges/tabs/Weapons")->ActiveInHierarchy());
  EXPECT_TRUE(Screen().Find("Edges/buttons/Weapons")->ActiveInHierarchy());
  EXPECT_EQ(Camera::Main()->size, 9);
  GoBack();
  Play(5);
  EXPECT_EQ(Scenes::Current(), "LevelMap");
}

TEST_F(OlderShopTest, PacksButtonOpensThePacksPopup) {
  LevelSeries::islands.SetHighestWon(12);
  Open(0);
  Press(Screen(), "Edges/buttons/Packs");
  Press(Screen(), "Edges/tabs/Packs/Packs");
  ASSERT_TRUE(PopUp::Topmost());
  EXPECT_EQ(PopUp::Topmost()->Object().name, "PacksMenuPopup");
}

TEST_F(OlderShopTest, PagesShowDiscountAndBundlePrices) {
  struct Case {
    int price;
    const char *discounted, *bundle, *threeOfThem;
  };
  const Case cases[] = {
      {99, "79", "237", "297"}, {10, "8", "24", "30"}, {15, "12", "36", "45"}, {7, "5", "16", "21"}};
  for (int i = 0; i < 4; ++i) {
    Skill& skill = *progress().skillsManager.ItemById(i);
    skill.price = cases[i].price;
    skill.unlockStarAmount = 0;
  }
  Open(0);
  for (int i = 0; i < 4; ++i) {
    const SceneObject& page = OpenPage("Skills", i);
    EXPECT_EQ(Text(page, "unsoldItemParent/discountBtn/Face/discountPrice"), cases[i].discounted);
    EXPECT_EQ(Text(page, "unsoldItemParent/buybundleBtn/Face/bundlePrice"), cases[i].bundle);
    EXPECT_EQ(Text(page, "unsoldItemParent/buybundleBtn/Face/oldBundlePrice"), cases[i].threeOfThem);
    GoBack();
    GoBack();
  }
}

// The first tap unlocks and buys the item. A second tap buys nothing more.
TEST_F(OlderShopTest, GemsUnlockAndBuyLockedItems) {
  Open(1000, 18);
  const SceneObject& page = OpenPage("Weapons", 1);
  EXPECT_EQ(Text(page, "unsoldItemParent/unlockParent/Stars/unlockConditionText"), "0/3");
  EXPECT_EQ(Text(page, "unsoldItemParent/buyBtn/Face/priceText"), "10");
  for (int i = 0; i < 2; ++i) Press(page, "unsoldItemParent/buyBtn");
  EXPECT_TRUE(PlayerProgress::Owns(&Lobber()));
  EXPECT_EQ(progress().Gems(), 8);
  EXPECT_EQ(progress().Gold(), 1000);
  EXPECT_TRUE(page.Find("soldItemParent")->ActiveInHierarchy());
}

TEST_F(OlderShopTest, DiscountIsRandomAndLowersThePrice) {
  Open(0, 8);
  const SceneObject& page = OpenPage("Weapons", 1);
  for (int tries = 0; Text(page, "unsoldItemParent/buyBtn/Face/priceText") != "8"; ++tries) {
    ASSERT_LT(tries, 20);
    Press(page, "unsoldItemParent/discountBtn");
    PopUp::Topmost()->ClosePopup();
    Play(1);
  }
  Press(page, "unsoldItemParent/discountBtn");  // there is only one discount
  Press(page, "unsoldItemParent/buyBtn");
  EXPECT_TRUE(PlayerProgress::Owns(&Lobber()));
  EXPECT_EQ(progress().Gems(), 0);
}

TEST_F(OlderShopTest, AsksBeforeSellingAPartlyOwnedSet) {
  Lid().unlockStarAmount = Barrel().unlockStarAmount = 0;
  progress().Give({.items = {&Lid()}});
  const int price = Lid().price + Barrel().price, reward = Lid().goldReward + Barrel().goldReward;
  Open(price);
  const SceneObject& page = OpenPage("Armour", 1);
  Press(page, "unsoldItemParent/buyBtn");
  const PopUpAlreadyHasItem& popup = *ShopController::Instance()->popupHasItem;
  ASSERT_TRUE(popup.isOpen);
  EXPECT_TRUE(popup.Object().Find("Panel/images/1")->ActiveInHierarchy());
  EXPECT_FALSE(popup.Object().Find("Panel/images/2")->ActiveInHierarchy());
  EXPECT_FALSE(PlayerProgress::Owns(&Barrel()));
  for (int i = 0; i < 2; ++i) Press(popup.Object(), "Panel/buyAnywayBtn");
  EXPECT_TRUE(PlayerProgress::Owns(&Barrel()));
  EXPECT_EQ(progress().Gold(), reward);
}

// Buying a set refunds some gold, but the player must have the full price first.
TEST_F(OlderShopTest, NothingIsSoldWithoutEnoughMoney) {
  Lid().unlockStarAmount = Barrel().unlockStarAmount = 0;
  const std::int64_t gold = Lid().price + Barrel().price - 1;
  Open(gold);
  Press(OpenPage("Armour", 1), "unsoldItemParent/buyBtn");
  EXPECT_TRUE(dynamic_cast<PopupNoMoney*>(PopUp::Topmost()));
  EXPECT_EQ(progress().Gold(), gold);
  EXPECT_FALSE(PlayerProgress::Owns(&Lid()));
  EXPECT_EQ(OlderScreen::newItems, 0);
}

TEST_F(OlderShopTest, BadgeCountsNewItems) {
  Lobber().unlockStarAmount = Lid().unlockStarAmount = Barrel().unlockStarAmount = 0;
  Skill& meteor = *progress().skillsManager.ItemById(0);
  meteor.unlockStarAmount = 0;
  Open(10'000);
  const SceneObject& badge = *Screen().Find("Edges/inventoryBtn/notifications");
  EXPECT_FALSE(badge.ActiveInHierarchy());
  const auto buy = [](const char* tab, int number, const char* button) {
    Press(OpenPage(tab, number), button);
    GoBack();
    GoBack();
    return World::FindObject("notificationsAmount")->Get<Label>()->Text();
  };
  EXPECT_EQ(buy("Weapons", 1, "unsoldItemParent/buyBtn"), "1");
  EXPECT_EQ(buy("Armour", 1, "unsoldItemParent/buyBtn"), "3");
  EXPECT_EQ(buy("Skills", 0, "unsoldItemParent/buyBtn"), "4");
  EXPECT_EQ(buy("Skills", 0, "unsoldItemParent/buybundleBtn"), "7");
  EXPECT_EQ(PlayerProgress::TimesReceived(meteor), 4);
}

}  // namespace
}  // namespace quill
