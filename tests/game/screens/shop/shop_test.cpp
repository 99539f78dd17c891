#include "game/profile/progress/player_progress.h"
#include "game/screens/shop/items/shop_element.h"
#include "game/ui/scenes/scenes_loader.h"
#include "tests/game/game_test.h"

namespace quill {

// The members' soup pot can't be bought, so nobody sees it before he has it.
TEST_F(GameTest, WhatIsOnlyForItsOwnersComesIntoTheShopWhileTheyAreThere) {
  PlayerProgress& progress = Add<PlayerProgress>();
  World::KeepAcrossScenes(progress.Object());
  progress.Init();
  ScenesLoader::CurrentScene = Scene::Shop;
  Scenes::Load("Shop");
  Play(2);
  World::FindObject("weaponsBtn")->Get<Button>()->Click();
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

}  // namespace quill
