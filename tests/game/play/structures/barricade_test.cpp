#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/terrain.h"
#include "game/base/tags.h"
#include "game/play/hits/explosion.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/structures/sleep_rigidbody2d.h"
#include "game/play/structures/stone_barricade.h"
#include "game/play/structures/wood_barricade.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class BarricadeTest : public PlayerTest {
 protected:
  static SceneObject& Piece(const std::string& name, Vec2 at = {}) {
    return *Assets::Instantiate(name, {.position = at});
  }
  static int Count(std::string_view name) {
    return static_cast<int>(
        std::ranges::count_if(World::Roots(), [&](const SceneObject* root) { return root->name == name; }));
  }
};

TEST_F(BarricadeTest, OnlyHardImpactsDamageAPiece) {
  struct Case {
    double speed;
    std::optional<double> mass;  // mass of the other body; empty if there is none
    double damage;
  };
  for (const Case& each : std::vector<Case>{{6, 20, 0}, {6.5, 20, 130}, {50, {}, 2}}) {
    auto& block = *Piece("StoneBlock").Get<StoneBarricade>();
    Contact contact;
    contact.speed = each.speed;
    if (each.mass) {
      contact.otherBody = Add<Body>();
      contact.otherBody->SetMass(*each.mass);
    }
    block.OnContact(contact);
    EXPECT_NEAR(block.ReceivedDamage(), each.damage, 1e-9) << each.speed;
  }
}

TEST_F(BarricadeTest, StoneCracksAndBreaksAndItsRemainsFallApart) {
  SceneObject& column = Piece("StoneColumn");
  auto& stone = *column.Get<StoneBarricade>();
  const Sprite* whole = column.Get<SpriteRenderer>()->sprite;
  stone.AddDamage(500);
  stone.CheckDamage({0, 3}, 1);
  EXPECT_NE(column.Get<SpriteRenderer>()->sprite, whole);
  stone.AddDamage(501);
  stone.CheckDamage({0, 3}, 1);
  EXPECT_FALSE(column.ActiveSelf());

  SceneObject* rest = World::FindObject("Remains");
  ASSERT_TRUE(rest);
  auto& group = *rest->Get<StoneBarricade>();
  EXPECT_EQ(group.ReceivedDamage(), 510);
  const std::vector<SceneObject*> pieces = rest->Children();
  group.AddDamage(500);
  group.CheckDamage({}, 1);
  EXPECT_FALSE(rest->ActiveSelf());
  for (const SceneObject* piece : pieces) EXPECT_TRUE(piece->Get<Body>());
}

TEST_F(BarricadeTest, BurningWoodBecomesPassableAndDisappears) {
  SceneObject& crate = Piece("WoodCrate");
  auto& wood = *crate.Get<WoodBarricade>();
  wood.BurnWood();
  Run(4);
  wood.BurnWood();  // no effect: the wood is burning already
  EXPECT_TRUE(crate.Get<BoxCollider>()->Enabled());
  Run(0.4);
  EXPECT_FALSE(crate.Get<BoxCollider>()->Enabled());
  Run(2.7);
  EXPECT_FALSE(crate.ActiveSelf());
  LevelEvents::stageChanged.Raise();
  Run(0.2);
  EXPECT_EQ(Count("WoodCrate(Clone)"), 0);
}

TEST_F(BarricadeTest, KinematicPieceFallsWhenHitUnlessItStandsOnGround) {
  for (const bool onGround : {true, false}) {
    SceneObject& floor = SceneObject::Create("Floor");
    floor.tag = onGround ? Tags::Ground : Tags::Wood;
    floor.SetLayer(12);
    floor.Add<BoxCollider>().SetSize({10, 1});
    SceneObject& crate = Piece("WoodCrate", {0, 1.9});
    Body& body = *crate.Get<Body>();
    body.SetKind(BodyType::Kinematic);
    crate.Add<WoodBarricade>().Damage({.BalkDamage = 1, .Point = crate.Position()});
    Run(0.2);
    EXPECT_EQ(body.Kind(), onGround ? BodyType::Kinematic : BodyType::Dynamic);
    floor.DestroyNow();
    crate.DestroyNow();
  }
}

TEST_F(BarricadeTest, PieceFallsWhenTheEarthBelowItIsGone) {
  const SceneObject& pencil = Piece("Pencil");
  SceneObject& floor = SceneObject::Create("Floor");
  floor.SetLayer(12);
  floor.SetPosition({0, pencil.Get<Collider>()->Bounds().min.y - 0.5});
  floor.Add<BoxCollider>().SetSize({10, 1});
  Run(1);
  EXPECT_EQ(pencil.Position().y, 0);
  floor.DestroyNow();
  Run(1);
  EXPECT_LT(pencil.Position().y, -1);
}

TEST_F(BarricadeTest, BatteringRamKeepsItsBoardsWhenItRollsThroughADip) {
  SceneObject& ram = SceneObject::Create("Ram");
  ram.Add<Body>().SetKind(BodyType::Kinematic);
  SceneObject& board = Piece("Pencil");
  board.SetParent(&ram);
  board.SetActive(false);
  board.SetActive(true);
  SceneObject& bump = SceneObject::Create("Bump");
  bump.SetLayer(12);
  bump.Add<BoxCollider>().SetSize({10, 1});
  Run(1);
  bump.DestroyNow();
  Run(1);
  EXPECT_EQ(board.Get<Body>()->Kind(), BodyType::Kinematic);
}

TEST_F(BarricadeTest, OnlyLooseObjectsDamageABoulder) {
  struct Case {
    BodyType kind;
    Tag tag;
    bool wears;
  };
  for (const Case& each :
       {Case{BodyType::Dynamic, Tags::Barrel, true}, Case{BodyType::Dynamic, Tags::Enemy, false},
        Case{BodyType::Static, Tags::Ground, false}}) {
    auto& ball = *Piece("AshBall").Get<StoneBarricade>();
    Contact contact;
    contact.speed = 10;
    contact.otherBody = Add<Body>();
    contact.otherBody->SetKind(each.kind);
    contact.otherBody->Object().tag = each.tag;
    ball.OnContact(contact);
    EXPECT_EQ(ball.ReceivedDamage() > 0, each.wears) << each.tag.Name();
  }
}

TEST_F(BarricadeTest, TiedParcelsBridgeAGapUntilTheirStageIsPassed) {
  for (const double side : {-4.0, 4.0}) {
    SceneObject& ledge = SceneObject::Create("Ledge");
    ledge.SetPosition({side, -2});
    ledge.Add<BoxCollider>().SetSize({2, 1});
  }
  SceneObject& bundle = Piece("TiedParcels");
  SceneObject& stage = SceneObject::Create("Stage");
  bundle.SetParent(&stage);
  auto& level = Add<LevelProgression>();
  level._stages = {{}, {.stageParent = stage}, {}};
  const SceneObject& middle = *bundle.Find("Middle");
  Run(0.1);
  level.PassStage(1);
  middle.Get<Body>()->Wake();
  Run(1);
  EXPECT_NEAR(middle.Position().y, 0, 0.1);
  level.PassStage(2);
  Run(0.5);
  EXPECT_LT(middle.Position().y, -1);
}

TEST_F(BarricadeTest, BalloonsAndEnemiesDoNotDamageABoulder) {
  for (const auto& [other, wears] :
       {std::pair{"StoneBlock", true}, {"RedBalloon", false}, {"FlyingEye", false}}) {
    Contact contact;
    contact.speed = 20;
    contact.otherBody = Piece(other, {0, 30}).Get<Body>();
    auto& ball = *Piece("AshBall").Get<StoneBarricade>();
    ball.OnContact(contact);
    EXPECT_EQ(ball.ReceivedDamage() > 0, wears) << other;
  }
}

TEST_F(BarricadeTest, RustyGirderShattersWhenEnoughIsCutOut) {
  const Ref<SceneObject> girder = Piece("RustyGirder");
  for (const double x : {-4, 4}) {
    EXPECT_TRUE(girder && girder->ActiveSelf());
    Terrain::ApplyStamp({}, {x, 0}, {1.3, 1.3}, 0, StampMode::Cut, ~0u);
  }
  Run(0.1);
  EXPECT_FALSE(girder);
}

TEST_F(BarricadeTest, BottleCarriesALintelUntilAnExplosionShattersTheBottle) {
  SceneObject& floor = SceneObject::Create("Floor");
  floor.SetPosition({0, -3});
  floor.Add<BoxCollider>().SetSize({40, 2});
  const Ref<SceneObject> bottle = Piece("Demijohn");
  const SceneObject& beam = Piece("StoneLintel", {0, 2.6});
  Run(1);
  ASSERT_TRUE(bottle);
  EXPECT_GT(beam.Position().y, 2);
  Explosion().Burst({-2, -2});
  Run(0.02);
  EXPECT_FALSE(bottle);
  EXPECT_EQ(Count("Remains"), 0);
}

TEST_F(BarricadeTest, BodyThatNeverSleepsCanBeForcedToSleep) {
  SceneObject& floor = SceneObject::Create("Floor");
  floor.Add<BoxCollider>().SetSize({40, 2});
  SceneObject &restless = Piece("WoodCrate", {-4, 2.5}), &sent = Piece("WoodCrate", {4, 2.5});
  int times = 0;
  sent.Add<SleepRigidbody2D>().OnSleep.Add(&sent, [&] { ++times; });
  for (const SceneObject* each : {&restless, &sent}) each->Get<Body>()->SetMaySleep(false);
  Run(3);
  EXPECT_TRUE(restless.Get<Body>()->Awake());
  EXPECT_FALSE(sent.Get<Body>()->Awake());
  EXPECT_EQ(times, 1);
}

TEST_F(BarricadeTest, ExplosionRocksTheMonumentButDoesNotToppleIt) {
  SceneObject& floor = SceneObject::Create("Floor");
  floor.SetPosition({0, -5.3});
  floor.Add<BoxCollider>().SetSize({40, 2});
  const SceneObject& monument = Piece("Monument");
  Run(1);
  Explosion().Burst({-2, 2});
  double widest = 0;
  for (int i = 0; i < 150; ++i) {
    Run(frame);
    widest = std::max(widest, std::abs(SignedAngle(monument.Angle())));
  }
  EXPECT_GT(widest, 3);
  EXPECT_LT(widest, 12);
  EXPECT_NEAR(SignedAngle(monument.Angle()), 0, 0.5);
}

}  // namespace quill
