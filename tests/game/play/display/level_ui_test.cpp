#include "tests/game/play/display/level_ui_test.h"

#include "engine/physics/body.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls.h"
#include "engine/ui/frame.h"
#include "engine/ui/interface.h"
#include "game/play/display/boss_health_ui.h"
#include "game/play/display/hint_hand.h"
#include "game/play/display/pause_menu_controller.h"
#include "game/play/display/skill_slot.h"
#include "game/play/display/weapon_slot.h"
#include "game/play/level/level_events.h"
#include "game/play/player/pets/pet_controller.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/tower_loan.h"
#include "game/ui/panels/pop_up.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {
namespace {

using LevelDisplayTest = LevelUiTest;

TEST_F(LevelDisplayTest, ProgressBarAdvancesWithEachStage) {
  Open(4);
  const auto* sword = ui->Find("Edges/Display/Stages/Sword")->Get<Slider>();
  for (const double place : {0.328, 0.669, 1.0, 1.0, 1.0, 1.0}) {
    LevelEvents::stagePassed.Raise();
    Run(1.3);
    EXPECT_DOUBLE_EQ(sword->Value(), place);
  }
}

TEST_F(LevelDisplayTest, FirstLevelShowsHowToAimUntilTheFirstShot) {
  Open();
  const SceneObject* hand = ui->Find("Edges/Display/AimHand");
  LevelEvents::inPosition.Raise();
  EXPECT_TRUE(hand->ActiveSelf());
  Shoot({15, 5});
  Run(1);
  LevelEvents::pulled.Raise(false);
  EXPECT_FALSE(hand->ActiveSelf());
}

TEST_F(LevelDisplayTest, PauseStopsTimeAndDisablesOtherButtons) {
  Open();
  Click("PauseBtn");
  EXPECT_TRUE(Time::IsStopped());
  Run(1);
  EXPECT_FALSE(ButtonNamed("PauseBtn").IsInteractable());
  EXPECT_FALSE(Shows("MapBtn"));  // not before the first level is won
  Click("ResumeBtn");
  EXPECT_FALSE(Time::IsStopped());
  EXPECT_TRUE(ButtonNamed("PauseBtn").IsInteractable());
  level->Win();
  Click("PauseBtn");
  EXPECT_FALSE(Time::IsStopped());
}

// A pull that starts at the edge of the screen may count as the phone's back gesture and open the pause menu.
TEST_F(LevelDisplayTest, PauseMenuIgnoresTapsRightAfterOpening) {
  Open();
  Vec2 place;
  std::string reason;
  Click("PauseBtn");
  Run(0.25);
  EXPECT_FALSE(Interface::FindClickPoint("RestartBtn", place, reason));
  Run(0.1);
  EXPECT_TRUE(Interface::FindClickPoint("RestartBtn", place, reason)) << reason;
}

TEST_F(LevelDisplayTest, LevelPausesWhenTheGameLosesFocus) {
  Open();
  int reportedPauses = 0;
  PauseMenuController::Instance()->pause.Add(holder, [&] { ++reportedPauses; });
  const auto look = [](bool here) {
    World::Broadcast(Hook::Focus, [here](Component& each) { each.OnFocus(here); });
  };
  look(false);
  EXPECT_TRUE(Time::IsStopped());
  look(true);
  EXPECT_TRUE(Time::IsStopped());
  Run(1);
  Click("ResumeBtn");
  EXPECT_FALSE(Time::IsStopped());
  EXPECT_EQ(reportedPauses, 0);
  Click("PauseBtn");
  EXPECT_EQ(reportedPauses, 1);
}

TEST_F(LevelDisplayTest, MenuThatOpensDuringAPullCancelsTheShot) {
  Open();
  const int full = Player().loadout->Ammo[0];
  Press({});
  Pull({-15, -5});
  {
    const ScopedHold menu = Time::Stop();
    Release({-15, -5});
    Press({});
  }
  Release({});  // lifts the finger on the menu's close button
  EXPECT_EQ(Player().loadout->Ammo[0], full);
}

TEST_F(LevelDisplayTest, MultitouchOnlyWorksOutsideMenus) {
  Open();
  const auto heard = [] {
    for (const int finger : {0, 1}) Input::FeedDown(finger, {});
    Run(0.1);
    const std::size_t fingers = Input::Touches().size();
    for (const int finger : {0, 1}) Input::FeedUp(finger, {});
    Run(0.1);
    return fingers;
  };
  EXPECT_EQ(heard(), 2);
  LevelUI::HideLevelUI();  // also done by the result screen, which doesn't stop time
  Run(0.1);
  EXPECT_EQ(heard(), 1);
}

// The gem shop hides the level's display. Input must stay blocked there while a video loads.
TEST_F(LevelDisplayTest, InputCanBeBlockedWhileTheLevelDisplayIsHidden) {
  Open();
  const ScopedHold hidden = LevelUI::Instance()->HideMenu();
  Run(0.5);
  EXPECT_FALSE(Interface::ElementAt(Screen::Size() / 2));
  const ScopedHold veil = UIManager::BlockInput();
  EXPECT_TRUE(Interface::ElementAt(Screen::Size() / 2));
}

// --- Weapons

class WeaponsUiTest : public LevelUiTest {
 protected:
  Weapon& Of(const TemplateName& type) const {
    return *Progress().weaponsManager.Find(&Weapon::weaponType, type);
  }
  void Equip(const TemplateName& type) const { Progress().Give({.items = {&Of(type)}, .equips = true}); }
  WeaponSlot& Slot(int number) const {
    return *ui->Find("Edges/Display/Weapons/Weapon" + std::to_string(number))->Get<WeaponSlot>();
  }
};

TEST_F(WeaponsUiTest, WeaponsStayInTheirSlotsWhenAnotherIsChosenOrReplaced) {
  for (const TemplateName& type : {"DiggingBazooka"_template, "GrenadeBazooka"_template}) Equip(type);
  Progress().Unequip(&Of("DiggingBazooka"_template));
  Open();
  EXPECT_TRUE(Slot(1).IsSelected());
  EXPECT_EQ(Slot(3).weapon, &Of("GrenadeBazooka"_template));
  EXPECT_FALSE(Slot(2).Object().ActiveSelf());

  Equip("StoneCannonBazooka"_template);  // buys a weapon while the level runs
  EXPECT_EQ(Slot(2).weapon, &Of("StoneCannonBazooka"_template));
  EXPECT_TRUE(Slot(2).Object().ActiveSelf());
  EXPECT_EQ(Player().loadout->Weapons[1], Slot(2).weapon);
  EXPECT_EQ(Player().loadout->Weapons[2], Slot(3).weapon);
}

TEST_F(WeaponsUiTest, ShotCostsOneRound) {
  Open();
  const int full = Slot(1).AmmoLeft();
  Shoot({15, 5});
  EXPECT_EQ(Slot(1).AmmoLeft(), full - 1);
  EXPECT_EQ(Player().loadout->Ammo[0], full - 1);
  Player().loadout->Ammo[0] = full;  // refilled by a pet
  LevelEvents::ammoGiven.Raise(Slot(1).weapon);
  EXPECT_EQ(Slot(1).AmmoLeft(), full);
  Player().loadout->SpendShot();  // the postman dies before the shot is fired
  Player().ReceiveDamage(500, {});
  holder->RespawnPlayer(false);
  Run(0.2);
  EXPECT_EQ(Slot(1).AmmoLeft(), full - 1);
}

TEST_F(WeaponsUiTest, SpareShotsAreFiredLastAndKeptForTheNextLevel) {
  Weapon& basic = Of("BasicBazooka"_template);
  Progress().Give({.shots = {{&basic, 2}}});
  Open();
  const Label& sign = *Slot(1).Object().Find("Spares")->Get<Label>();
  const auto shootUntil = [&](int left) {
    while (Player().loadout->Ammo[0] > left) {
      Player().loadout->SpendShot();
      LevelEvents::shotFired.Raise(&basic, nullptr);
    }
  };
  EXPECT_EQ(Slot(1).AmmoLeft(), basic.maxAmmo + 2);
  EXPECT_EQ(sign.Text(), "+2");
  shootUntil(2);
  EXPECT_EQ(PlayerProgress::SpareShotsFor(basic), 2) << "the spare shots must be used last";
  EXPECT_FALSE(sign.Object().ActiveSelf())
      << "the extra number must disappear when the gauge itself shows the spare shots";
  shootUntil(1);
  EXPECT_EQ(PlayerProgress::SpareShotsFor(basic), 1);
  Progress().Give({.shots = {{&basic, 3}}});  // bought in the level's gem shop
  EXPECT_EQ(Slot(1).AmmoLeft(), 4);
  shootUntil(0);
  EXPECT_EQ(PlayerProgress::SpareShotsFor(basic), 0);
}

TEST_F(WeaponsUiTest, SpareShotsAreNotUsedInTheTower) {
  Weapon& lent = *TowerLoan::Launcher();
  Progress().Give({.shots = {{&lent, 2}}});
  PlayedLevel::Begin({PlayedLevel::Kind::Tower, 3});
  Open();
  EXPECT_EQ(Player().loadout->Ammo[0], TowerLoan::Bullets(3));
  while (Player().loadout->Ammo[0] > 0) Player().loadout->SpendShot();
  EXPECT_EQ(PlayerProgress::SpareShotsFor(lent), 2);
}

TEST_F(WeaponsUiTest, SpareShotsAreNotUsedInTrials) {
  Weapon& basic = Of("BasicBazooka"_template);
  Progress().Give({.shots = {{&basic, 2}}});
  PlayedLevel::Begin(PlayedLevel::Trial(&Progress().skillsManager.Items.front()));
  Open();
  while (Player().loadout->Ammo[0] > 0) Player().loadout->SpendShot();
  EXPECT_EQ(PlayerProgress::SpareShotsFor(basic), 2);
}

TEST_F(WeaponsUiTest, WeaponChangeMustEndBeforeTheNextOneStarts) {
  Equip("GrenadeBazooka"_template);
  Open();
  Click("Weapon2");
  EXPECT_TRUE(Slot(2).IsSelected() && !Slot(1).IsSelected());
  EXPECT_EQ(Player().loadout->ActiveWeapon(), Slot(2).weapon);
  Run(0.1);
  Click("Weapon1");
  EXPECT_TRUE(Slot(2).IsSelected());
  Run(1);
  Click("Weapon1");
  EXPECT_TRUE(Slot(1).IsSelected());
  Run(1);
  LevelEvents::ammoBought.Raise(Slot(2).weapon);
  EXPECT_TRUE(Slot(2).IsSelected());
}

// While this offer is open, the player can replace the weapon in the gem shop, which opens above it.
TEST_F(WeaponsUiTest, OfferOfShotsClosesWhenItsWeaponIsReplaced) {
  for (const TemplateName& type : {"DiggingBazooka"_template, "GrenadeBazooka"_template}) Equip(type);
  Open();
  LevelEvents::shotsRequested.Raise(Slot(3).weapon);
  Run(1);
  ASSERT_TRUE(PopUp::Topmost());
  Equip("StoneCannonBazooka"_template);
  Run(1);
  EXPECT_FALSE(PopUp::Topmost());
  EXPECT_FALSE(Time::IsStopped());
}

// --- Skills

TEST_F(LevelUiTest, CanceledSkillCostsNoMana) {
  PlayedLevel::Begin({.number = 5});
  Progress().Give(
      {.items = {Progress().skillsManager.Find(&Skill::skillType, SkillType::Boost)}, .equips = true});
  Open();
  SkillSlot& slot = *ui->GetInChildren<SkillSlot>(true);
  const auto manaAfterwards = [&](auto meanwhile, bool isLost = false, Vec2 letGo = Screen::Size() / 2) {
    const PointerEvent overTheLevel{.position = Screen::Size() / 2};
    slot.ResetCooldown();
    slot.OnDragBegin(overTheLevel);
    meanwhile();
    slot.OnDragEnd({.position = letGo, .isCanceled = isLost});
    return Progress().CurrentMana();
  };
  const auto nothing = [] {};
  const int full = Progress().CurrentMana(), left = manaAfterwards(nothing);
  EXPECT_LT(left, full);
  EXPECT_EQ(manaAfterwards(nothing, true), left)
      << "a drag that an incoming call interrupts must cost no mana";
  const Vec2 corner{Screen::Size().x - 1, 1};
  EXPECT_EQ(manaAfterwards(nothing, false, corner), left)
      << "dropping the skill at the edge of the screen must cost no mana";
  Player().ReceiveDamage(500, {});
  EXPECT_EQ(manaAfterwards(nothing), left) << "a skill must cost no mana while the postman is dead";
}

TEST_F(LevelUiTest, ManaOfferChargesNothingIfManaIsAlreadyFull) {
  Progress().Give({.gems = 100});
  Open();
  for (const bool wasAway : {false, true}) {
    Progress().SetCurrentMana(0);
    LevelEvents::manaRequested.Raise();
    Run(1);
    if (wasAway) Progress().SetCurrentMana(Progress().MaxMana());
    const auto gems = Progress().Gems();
    PopUp::Topmost()->Object().Find("Panel/tile1")->GetInChildren<Button>()->Click();
    EXPECT_EQ(Progress().Gems() == gems, wasAway);
    Run(1);
    EXPECT_FALSE(PopUp::Topmost());
  }
}

TEST_F(LevelUiTest, SkillBookIsDisabledBetweenStages) {
  PlayedLevel::Begin({.number = 5});
  Progress().Give(
      {.items = {Progress().skillsManager.Find(&Skill::skillType, SkillType::EnergyShield)}, .equips = true});
  Open();
  const Button& book = ButtonNamed("skillsBookBtn");
  SkillSlot& slot = *ui->GetInChildren<SkillSlot>(true);
  const PointerEvent overTheLevel{.position = Screen::Size() / 2};
  const int mana = Progress().CurrentMana();
  slot.OnDragBegin(overTheLevel);
  level->stageEnded = true;
  LevelEvents::stageCleared.Raise();
  slot.OnDragEnd(overTheLevel);
  EXPECT_EQ(Progress().CurrentMana(), mana);
  LevelEvents::inPosition.Raise();
  EXPECT_FALSE(book.IsInteractable()) << "the book must stay disabled after a revival in a cleared stage";
  level->PassStage(1);
  EXPECT_FALSE(book.IsInteractable()) << "the book must stay disabled until the postman has arrived";
  LevelEvents::inPosition.Raise();
  EXPECT_TRUE(book.IsInteractable());
}

TEST_F(LevelUiTest, DoubleTapLeavesTheSkillBookOpen) {
  PlayedLevel::Begin({.number = 5});
  Progress().Give(
      {.items = {Progress().skillsManager.Find(&Skill::skillType, SkillType::EnergyShield)}, .equips = true});
  Open();
  const CanvasGroup& page = *ui->GetInChildren<SkillSlot>(true)->Get<CanvasGroup>();
  Click("skillsBookBtn");
  Run(0.1);
  Click("skillsBookBtn");
  Run(0.5);
  EXPECT_TRUE(page.blocksTouches);
  Click("skillsBookBtn");
  EXPECT_FALSE(page.blocksTouches);
}

TEST_F(LevelUiTest, HandsTeachOnlyWhileThePostmanLives) {
  Progress().Give({.items = {Progress().weaponsManager.ItemById(0), Progress().weaponsManager.ItemById(1),
                             Progress().skillsManager.ItemById(0)},
                   .equips = true});
  PlayedLevel::Begin({.number = 20});
  Open();
  EXPECT_EQ(ui->GetAllInChildren<HintHand>().size(), 2) << "one at the second weapon, one at the skill book";
  Player().ReceiveDamage(500, {});
  Run(0.1);
  EXPECT_TRUE(ui->GetAllInChildren<HintHand>().empty());
}

TEST_F(LevelUiTest, ArmorBoughtInALevelProtectsImmediately) {
  Open();
  const int before = Player().healthPoints;
  Armor* bought = Progress().armorsManager.ItemById(1);
  Progress().Give({.items = {bought}, .equips = true});
  EXPECT_EQ(Player().healthPoints, before + bought->healthBonus);
  Player().ReceiveDamage(Player().healthPoints, {});
  Progress().Give({.items = {Progress().armorsManager.ItemById(2)}, .equips = true, .replacesArmor = true});
  EXPECT_EQ(Player().healthPoints, 0) << "the dead postman must not look alive";
}

TEST_F(LevelUiTest, PetBoughtInALevelHelpsImmediately) {
  PlayedLevel::Begin({.number = 5});
  Progress().Give(
      {.items = {Progress().skillsManager.Find(&Skill::skillType, SkillType::Nuke)}, .equips = true});
  Open();
  const Label& cost = *ui->GetInChildren<SkillSlot>(true)->Object().GetInChildren<Label>(true);
  const int before = std::stoi(cost.Text());
  Progress().Give({.items = {Progress().petsManager.Find(&GameItem::name, "Goblee")}, .equips = true});
  Run(1);
  const Ref pet(PetController::Instance());
  ASSERT_TRUE(pet);
  EXPECT_EQ(pet->Object().name, "Goblee(Clone)");
  EXPECT_GT(pet->Object().LocalScale().x, 0);
  EXPECT_EQ(std::stoi(cost.Text()), before - 1);
  pet->Object().DestroyNow();  // some pets leave after they have helped once
  Progress().Give({.items = {Progress().weaponsManager.ItemById(1)}, .equips = true});
  EXPECT_FALSE(PetController::Instance());

  double speed = 0;
  PlayerWeapon::Shot.Add(holder, [&speed](SceneObject* shot) { speed = shot->Get<Body>()->Speed(); });
  Shoot({15, 5});
  const double alone = speed;
  Progress().Give({.items = {Progress().petsManager.Find(&GameItem::name, "Monkey")}, .equips = true});
  Run(1);
  Shoot({15, 5});
  EXPECT_GT(speed, alone + 5);
}

// --- A boss's hearts

class BossHealthTest : public LevelUiTest {
 protected:
  // Returns "LR" for a whole heart, and "L-" for one that has lost its right half.
  std::string Hearts() const {
    std::string all;
    for (const BossHeart* heart : ui->GetAllInChildren<BossHeart>(true))
      if (heart->Object().ActiveSelf())
        all += std::string(heart->HasLeftHalf() ? "L" : "-") + (heart->HasRightHalf() ? "R " : "- ");
    return all;
  }
};

TEST_F(BossHealthTest, HeartsBreakFromTheRight) {
  struct Case {
    int health;
    std::vector<int> blows;
    const char* left;
  };
  const Case cases[] = {
      {5, {2}, "LR LR LR -- -- "},
      {6, {1, 2}, "LR L- -- "},
      {7, {6, 1}, "-- -- -- "},
      {3, {9}, "-- -- -- "},
  };
  Open();
  BossHealthUI& bar = *BossHealthUI::Instance();
  for (const Case& each : cases) {
    SCOPED_TRACE(each.health);
    bar.Setup(each.health);
    for (const int blow : each.blows) bar.ReduceHp(blow);  // the hearts break after all of them have appeared
    Run(3);
    EXPECT_EQ(Hearts(), each.left);
    bar.Reset();
    Run(1);
  }
}

TEST_F(BossHealthTest, HeartsAppearAgainForTheNextBoss) {
  Open();
  BossHealthUI& bar = *BossHealthUI::Instance();
  bar.Setup(2);
  Run(2);
  int ends = 0;
  bar.KillBoss([&] { ++ends; });
  bar.KillBoss([&] { ++ends; });
  Run(2);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(bar.Object().Find("Plate")->ActiveSelf());
  bar.Setup(3);
  Run(3);
  EXPECT_TRUE(bar.Object().Find("Plate")->ActiveSelf());
  EXPECT_EQ(Hearts(), "LR LR LR ");
}

}  // namespace
}  // namespace quill
