#include "game/screens/older/inventory_menu_controller.h"

#include "engine/assets/scenes.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/older/inventory_equipment_ui.h"
#include "game/screens/older/inventory_item.h"
#include "game/ui/scenes/scenes_loader.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

// Opens the scene that the game uses, not one made for the tests.
class OlderInventoryTest : public GameTest {
 protected:
  OlderInventoryTest() {
    PlayerProgress& made = Add<PlayerProgress>();
    World::KeepAcrossScenes(made.Object());
    made.Init();
  }

  static void Open() {
    ScenesLoader::CurrentScene = Scene::OlderInventory;
    Scenes::Load("OlderInventory");
    Play(5);
  }

  static PlayerProgress& progress() { return *PlayerProgress::Instance(); }
  static Weapon* WeaponNumber(int id) { return progress().weaponsManager.ItemById(id); }
  static Armor* Barrel() { return progress().armorsManager.ItemById(2); }

  static void Press(const char* path) {
    World::FindObject("Menu")->Find(path)->Get<Button>()->Click();
    Play(1);
  }
  static Button& EntryOf(const AnyItem& item) {
    for (InventoryItem* each : World::FindAll<InventoryItem>(true))
      if (each->item == item) return *each->Object().Find("equipBtn")->Get<Button>();
    throw std::runtime_error("it isn't there");
  }
  static void TakeOff(const std::string& place) {
    const SceneObject& equipment = InventoryEquipmentUI::Instance()->Object();
    equipment.Find("holders/" + place + "/held/removeBtn")->Get<Button>()->Click();
    Play(1);
  }
};

TEST_F(OlderInventoryTest, ThirdWeaponCannotBeEquipped) {
  progress().Give({.items = {WeaponNumber(1), WeaponNumber(2)}});
  progress().Equip(WeaponNumber(1), false);
  Open();
  EntryOf(WeaponNumber(2)).Click();
  Play(1);
  EXPECT_FALSE(InventoryEquipmentUI::Instance()->Holds(WeaponNumber(2)));
  EXPECT_FALSE(EntryOf(WeaponNumber(1)).IsInteractable());
  TakeOff("Weapon 1");
  EntryOf(WeaponNumber(2)).Click();
  EXPECT_TRUE(InventoryEquipmentUI::Instance()->Holds(WeaponNumber(2)));
}

TEST_F(OlderInventoryTest, RemovedItemCanBeEquippedAgain) {
  progress().Give({.items = {Barrel()}, .equips = true});
  Open();
  Press("Edges/inventoryMenu/tabs/Armour/Btn");
  EXPECT_FALSE(EntryOf(Barrel()).IsInteractable());
  TakeOff("Armour");
  EXPECT_TRUE(EntryOf(Barrel()).IsInteractable());
  EXPECT_EQ(progress().EquippedArmor(), Barrel());  // the barrel comes off only when the player leaves
  Press("Edges/backBtn");
  EXPECT_FALSE(progress().EquippedArmor());
}

TEST_F(OlderInventoryTest, LeavingRequiresAWeapon) {
  Open();
  TakeOff("Weapon 1");
  Press("Edges/backBtn");
  Play(5);
  EXPECT_EQ(Scenes::Current(), "OlderInventory");
  EXPECT_EQ(progress().EquippedWeapon(1), WeaponNumber(0));
}

TEST_F(OlderInventoryTest, OnlyTwoWeaponsStayEquipped) {
  progress().Give({.items = {WeaponNumber(1), WeaponNumber(2)}, .equips = true});
  ASSERT_TRUE(progress().EquippedWeapon(3));
  Open();
  TakeOff("Weapon 1");
  Press("Edges/backBtn");
  EXPECT_EQ(progress().EquippedWeapon(1), WeaponNumber(1));  // other screens show the first slot
  EXPECT_FALSE(progress().EquippedWeapon(2));
  EXPECT_FALSE(progress().EquippedWeapon(3));
  Play(5);
  EXPECT_EQ(Scenes::Current(), "LevelMap");
}

TEST_F(OlderInventoryTest, PlusButtonsWorkOnceTheShopIsUnlocked) {
  for (const int won : {2, 3}) {
    Storage::SetInt("PassedLevels", won);
    Open();
    for (const char* each : {"Money/Gold/Plus", "Money/Gems/Plus"})
      EXPECT_EQ(World::FindObject("Menu")->Find(each)->Get<Button>()->IsInteractable(), won == 3);
  }
}

}  // namespace
}  // namespace quill
