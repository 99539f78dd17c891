#include "tests/game/play/player/player_test.h"

#include "engine/anim/figure.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/hits/explosion.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_body.h"
#include "game/play/player/player_clothing.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/fragment.h"
#include "game/play/weapons/loaded_shot.h"
#include "game/profile/progress/played_level.h"

namespace quill {

class PostmanTest : public PlayerTest {
 protected:
  static Weapon* Item(const TemplateName& type) {
    for (Weapon& each : PlayerProgress::Instance()->weaponsManager.Items)
      if (each.weaponType == type) return &each;
    return nullptr;
  }
  Weapon* basic = Item("BasicBazooka"_template);
  Weapon* cannon = Item("CannonBazooka"_template);
  Weapon* stone = Item("StoneCannonBazooka"_template);
};

TEST_F(PostmanTest, WeaponsStayInTheirSlotsWhenAnotherIsChosenOrReplaced) {
  Enter();
  EXPECT_EQ(Player().loadout->ActiveWeapon(), basic);
  Player().loadout->SetWeapons({basic, nullptr, cannon});
  EXPECT_EQ(Player().loadout->Ammo[2], cannon->maxAmmo);

  Player().loadout->ChangeWeapon(cannon);
  Run(0.1);
  EXPECT_EQ(Player().loadout->HeldWeapon()->Weapon, basic);
  Run(0.7);
  EXPECT_EQ(Player().loadout->HeldWeapon()->Weapon, cannon);
  EXPECT_EQ(Player().loadout->activeWeaponIndex, 2);

  // A new weapon in another slot replaces the previous weapon of that slot. The weapon in the postman's hands
  // stays.
  const PlayerWeapon* held = Player().loadout->HeldWeapon();
  Player().loadout->SetWeapon(0, stone);
  Player().loadout->ApplyNewWeapon({stone, nullptr, cannon}, false, stone);
  EXPECT_EQ(Player().loadout->HeldWeapon(), held);
  EXPECT_EQ(Player().Object().GetAllInChildren<PlayerWeapon>(true).size(), 2u);
  EXPECT_EQ(Player().loadout->Ammo[0], stone->maxAmmo);
}

TEST_F(PostmanTest, HeavyWeaponIsHeldAtTheHipFromTheStart) {
  Storage::SetInt("EqWeapon1", Item("Minigun"_template)->id);
  Enter();
  EXPECT_TRUE(Player().loadout->ActiveWeapon()->heldAtHip);
  EXPECT_TRUE(Player().Get<Animator>()->IsInState("Heavy", 1));
}

TEST_F(PostmanTest, HandsHoldTheWeaponInUseByItsGrip) {
  Enter();
  const auto nearHand = [&] {
    Run(1);
    const SceneObject& weapon = Player().loadout->HeldWeapon()->Object();
    return weapon.ToLocal(Player().Get<Figure>()->Part("handN")->Position());
  };
  Weapon* pot = Item("NecromancerBazooka"_template);  // the grip of this weapon is far below its barrel
  Player().loadout->SetWeapons({basic});
  const Vec2 alone = nearHand();
  Player().loadout->SetWeapons({basic, cannon, pot});
  EXPECT_LT(Distance(nearHand(), alone), 0.05);
  Player().loadout->ChangeWeapon(pot);
  EXPECT_LT(nearHand().y, alone.y - 0.3);
  Player().loadout->ChangeWeapon(basic);
  EXPECT_LT(Distance(nearHand(), alone), 0.05);
}

TEST_F(PostmanTest, DamageDependsOnLimbImpactAndProtection) {
  Enter();
  const Figure& figure = *Player().Get<Figure>();
  const auto limb = [&](const char* name) -> Collider& { return *figure.Part(name)->Get<Collider>(); };
  int changes = 0;
  LevelEvents::hpChanged.Add(holder, [&](Component*) { ++changes; });

  ScopedHold protection = Player().GOD_MODE.Acquire();
  Player().ReceiveDamage(500, {});
  EXPECT_EQ(changes, 0);
  protection.Release();
  Player().ReceiveDamage(limb("chest"), {}, 10, nullptr);
  EXPECT_EQ(Player().healthPoints, 90);
  Player().ReceiveDamage(limb("head"), {}, 10, nullptr);
  EXPECT_EQ(Player().healthPoints, 70);
  EXPECT_FALSE(Player().HasLessThanHalfHp());
  Player().ReceiveDamage(20, {});
  EXPECT_TRUE(Player().HasLessThanHalfHp());
  Player().HealAmount(500);
  EXPECT_EQ(Player().healthPoints, 100);

  SceneObject& beam = SceneObject::Create("Beam", &SceneObject::Create("Stage"));
  Contact knock{.other = beam, .otherBody = beam.Add<Body>()};
  beam.Get<Body>()->SetMass(10);
  knock.speed = 6;  // only a nudge
  Player().body->ReceiveImpact(knock);
  EXPECT_EQ(Player().healthPoints, 100);
  knock.speed = 20;
  Player().body->ReceiveImpact(knock);
  EXPECT_EQ(Player().healthPoints, 80);

  Player().ReceiveDamage(500, {});
  EXPECT_EQ(Player().healthPoints, 0);
  EXPECT_TRUE(Player().isDead);
  EXPECT_TRUE(holder->CanShowRevivePanel());
  changes = 0;
  Player().ReceiveDamage(10, {});
  EXPECT_EQ(changes, 0);
}

TEST_F(PostmanTest, PetsDoNotHelpInTheTower) {
  PlayerProgress& progress = *PlayerProgress::Instance();
  progress.Equip(progress.petsManager.Find(&Pet::petType, "Lizard"_template), true);
  for (const bool isTower : {false, true}) {
    PlayedLevel::Begin({.kind = isTower ? PlayedLevel::Kind::Tower : PlayedLevel::Kind::Island});
    const SceneObject& figure = *Assets::Instantiate("PlayerHolder"_template);
    Run(0.1);
    EXPECT_EQ(figure.GetInChildren<PlayerController>()->startingHp, isTower ? 100 : 115);
    World::FindObject("PlayerHolder(Clone)")->DestroyNow();
  }
}

TEST_F(PostmanTest, EmptyLauncherLoadsNewShotsOneByOne) {
  Enter();
  Weapon* row = Item("MultiShotLauncher"_template);
  Player().loadout->SetWeapons({row});
  const auto loaded = [&] {
    return std::ranges::count_if(Player().loadout->HeldWeapon()->Object().GetAllInChildren<LoadedShot>(),
                                 [](LoadedShot* each) { return each->Object().LocalScale().x > 0; });
  };
  EXPECT_EQ(loaded(), 3);
  while (Player().loadout->HasAmmo()) {
    Shoot({12, 6});
    Run(1.1);  // meanwhile the next shots appear on the launcher
  }
  EXPECT_EQ(loaded(), 0);
  Player().ReceiveDamage(500, {});
  holder->RespawnPlayer(false);
  Run(2.5);
  EXPECT_EQ(loaded(), 0) << "the revived postman must not get new shots";
  Player().loadout->AddAmmo(row, 1);
  for (int each = 1; each <= 3; ++each) {
    Run(0.1);
    EXPECT_EQ(loaded(), each);
    Run(0.05);
  }
}

TEST_F(PostmanTest, AmmunitionIsUnlimitedInMenus) {
  ScenesLoader::CurrentScene = Scene::MainMenu;
  Enter();
  Player().loadout->SetWeapons({basic});
  for (int shots = basic->maxAmmo; shots >= 0; --shots) {
    Shoot({12, 6});
    Run(1);
  }
  EXPECT_TRUE(Player().loadout->HeldWeapon()->hasAmmo);
  Player().loadout->Present(cannon);  // the player has no ammunition for this weapon
  Run(1);
  Shoot({12, 6});
  EXPECT_TRUE(Player().loadout->HeldWeapon()->hasAmmo);
}

TEST_F(PostmanTest, VolleyContinuesDuringAWeaponChange) {
  Enter();
  Weapon *rapid = Item("RapidStrikeBazooka"_template), *minigun = Item("Minigun"_template);
  Player().loadout->SetWeapons({rapid, minigun});
  int shots = 0;
  PlayerWeapon::Shot.Add(holder, [&](SceneObject*) { ++shots; });
  Shoot({12, 6});
  Player().loadout->ChangeWeapon(minigun);
  Run(1);
  EXPECT_EQ(shots, 3);
  EXPECT_FALSE(Player().aim->IsFiringVolley()) << "the new weapon has not fired, so it must not recoil";
}

TEST_F(PostmanTest, VolleyShakesThePostmanForItsRecoilDuration) {
  Enter();
  Player().loadout->SetWeapons({Item("Minigun"_template)});
  Shoot({12, 6});
  const double recoil = Player().loadout->HeldWeapon()->kickTime;
  Run(recoil - 0.1);
  EXPECT_TRUE(Player().aim->IsFiringVolley());
  Run(0.2);
  EXPECT_FALSE(Player().aim->IsFiringVolley());
}

TEST_F(PostmanTest, AFallingCrateHurts) {
  Enter();
  SceneObject& stage = SceneObject::Create("Stage");
  Assets::Instantiate("WoodCrate"_template, {.position = Vec2{-30, 6}, .parent = &stage})
      ->Get<Body>()
      ->Wake();
  Run(1.5);
  EXPECT_LT(Player().healthPoints, 95);
  EXPECT_GT(Player().healthPoints, 40);
}

TEST_F(PostmanTest, RevivedPostmanKeepsHisWeaponsAndAmmunition) {
  Storage::SetBool("IsAimOff", true);
  Enter();
  Player().loadout->SetWeapons({basic, stone});
  Player().loadout->Ammo = {3, 2, 0};
  Player().loadout->ChangeWeapon(stone);  // the postman dies before he has drawn the new weapon
  const Ref<PlayerController> old = Player();
  Player().ReceiveDamage(500, {});
  Run(2);
  EXPECT_FALSE(ShootingManager::CanShoot());
  SceneObject& crate = *Assets::Instantiate("WoodCrate"_template, {.position = Vec2{-29, -8.5}});
  crate.Get<Explodable>()->Explode(false, ScorchType::Fire, false, false);
  Explosion().DamageGround(holder->Object().Position());
  holder->RespawnPlayer(false);
  holder->RespawnPlayer(false);  // the second call has no effect
  EXPECT_FALSE(holder->CanShowRevivePanel());
  for (double time = 0; time < 2.5; time += frame) {
    Run(frame);
    if (!holder->ActivePlayer) continue;
    EXPECT_NEAR(Player().GetInChildren<Figure>()->Part("chest")->Position().x, -30, 2)
        << "the revived postman must fall straight down";
  }
  EXPECT_FALSE(old);
  EXPECT_EQ(World::FindAll<PlayerController>().size(), 1u);
  EXPECT_EQ(Player().healthPoints, 100);
  EXPECT_EQ(Player().loadout->ActiveWeapon(), stone);
  EXPECT_EQ(Player().loadout->Ammo[1], 2);
  EXPECT_TRUE(ShootingManager::CanShoot());
  EXPECT_TRUE(Player().GOD_MODE);
  EXPECT_LT(Distance(Player().Object().Position(), {-30, -10}), 0.1);
  EXPECT_TRUE(World::FindAll<Fragment>().empty()) << "no fragments may remain where the postman lands";

  // The dotted path stays off if the player has switched it off.
  Player().aim->SetAimData(20, 39.9f, 3.3f, 12, true);
  Press({});
  Pull({-10, 0});
  EXPECT_TRUE(World::FindObject("PullLine"));
  EXPECT_FALSE(World::FindObject("Path"));
}

TEST_F(PostmanTest, HalfHealthOfARevivedPostmanIsRoundedDown) {
  Enter();
  Player().defaultPlayerHP = 101;
  Player().halfHp = true;
  Player().SetupPetParams();
  Player().AddArmorHealth(21);
  EXPECT_EQ(Player().healthPoints, 60);
}

TEST_F(PostmanTest, NewArmorReplacesTheHealthOfTheOldOne) {
  Enter();
  PlayerProgress& progress = *PlayerProgress::Instance();
  const auto wear = [&](int armor) {
    progress.Equip(progress.armorsManager.ItemById(armor), true);
    PlayerClothing::UpdateAllFigures();
  };
  wear(0);
  EXPECT_EQ(Player().startingHp, 102);
  wear(2);
  EXPECT_EQ(Player().startingHp, 106);
  Player().ReceiveDamage(105, {});
  wear(0);
  EXPECT_EQ(Player().startingHp, 102);
  EXPECT_EQ(Player().healthPoints, 1) << "weaker armor must not kill the postman";
}

TEST_F(PostmanTest, FallKillsThePostmanUnlessProtected) {
  Enter();
  ScopedHold protection = Player().GOD_MODE.Acquire();
  holder->Object().SetPosition({-30, 5});
  Run(1.5);
  EXPECT_FALSE(holder->hasDied);
  protection.Release();
  holder->Object().SetPosition({-30, 5});
  Run(1.5);
  EXPECT_TRUE(Player().isDead);

  // The stage has been cleared while the postman was dead, so he moves on right after his revival.
  auto& level = Add<LevelProgression>();
  level._stages = {{}, {.cameraXPosition = 50}};
  holder->RespawnPlayer(false);
  Run(0.3);
  level.PassStage(1);
  holder->JumpToNextIsland();
  Run(1.6);
  EXPECT_NEAR(holder->Object().Position().x, 20, 0.01);
  EXPECT_FALSE(ShootingManager::CanShoot()) << "the postman must not shoot before he has landed";
}

TEST_F(PostmanTest, PostmanMovesToTheNextStage) {
  Enter();
  Add<LevelProgression>()._stages = {{}, {.cameraXPosition = 50}};
  int arrivals = 0;
  LevelEvents::stageChanged.Add(holder, [&] { ++arrivals; });
  Explosion().DamageGround({20, -10});
  holder->JumpToNextIsland();
  EXPECT_FALSE(ShootingManager::CanShoot());
  Run(1.6);
  EXPECT_NEAR(holder->Object().Position().x, 20, 0.01);
  EXPECT_TRUE(Player().Get<Animator>()->IsInState("Jump In"));
  EXPECT_TRUE(Player().GOD_MODE);
  Run(2);
  EXPECT_EQ(arrivals, 1);
  EXPECT_NEAR(Player().Object().Position().y, -10, 0.1)
      << "a crater from his last shot must not make him stand lower";
  EXPECT_TRUE(ShootingManager::CanShoot());
}

TEST_F(PostmanTest, FallDuringTheMoveDoesNotToppleThePostmanInTheNextStage) {
  Enter();
  Add<LevelProgression>()._stages = {{}, {.cameraXPosition = 50}};
  holder->JumpToNextIsland();
  Run(1.45);
  holder->Get<Body>()->SetVelocity({5, -5});
  holder->Get<Body>()->SetAngularVelocity(-115);
  Run(2);
  EXPECT_NEAR(SignedAngle(holder->Object().Angle()), 0, 1);
  EXPECT_FALSE(Player().isDead);
}

TEST_F(PostmanTest, ArmorHasAPictureForEachLimb) {
  Enter();
  const Figure& figure = *Player().Get<Figure>();
  const auto shown = [&](int piece) {
    return figure.Piece(piece)->sprite ? figure.Piece(piece)->sprite->name : "";
  };
  const Armor helmet = [] {
    Armor made;
    made.armorSet = "Viking";
    made.healthBonus = 7;
    return made;
  }();
  PlayerClothing& clothing = *Player().Get<PlayerClothing>();
  clothing.SetHelmet(&helmet);
  clothing.SetArmor(&helmet);
  EXPECT_EQ(Player().startingHp, 114);
  EXPECT_EQ(shown(0), "armour/Viking/Head");
  EXPECT_EQ(shown(7), "armour/Viking/L_Arm");  // both arms share a picture
  clothing.ResetArmors();
  EXPECT_EQ(shown(0), "");
  EXPECT_EQ(shown(7), "");
}

}  // namespace quill
