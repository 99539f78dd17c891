#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/destructible_sprite.h"
#include "engine/terrain/terrain.h"
#include "game/play/hits/explosion.h"
#include "game/play/structures/lantern_controller.h"
#include "game/play/structures/metal_barricade.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class MetalTest : public PlayerTest {
 protected:
  static void Cut(Vec2 place, Vec2 size) {
    Terrain::ApplyStamp({}, place, size, 0, StampMode::Cut, Layers::Mask(0));
    Run(0.04);
  }
};

TEST_F(MetalTest, GirdersStayConnectedUntilTheGearBetweenThemIsCutAway) {
  Assets::Instantiate("Level_MetalYard"_template);
  Run(0.04);
  const SceneObject &left = *World::FindObject("Girder 1"), &right = *World::FindObject("Girder 2");
  const Vec2 gear = left.ToWorld({5.5, 0});
  const auto joints = [] { return World::FindAll<FixedJoint>().size(); };
  ASSERT_EQ(joints(), 1u);
  Cut(left.ToWorld({0, 0}), {0.6, 4});
  EXPECT_EQ(joints(), 1u) << "cutting the left girder must not separate the girders";
  Cut(right.ToWorld({0, 0}), {0.6, 4});
  ASSERT_EQ(joints(), 1u) << "the pieces on both sides of the gear must stay connected";
  for (FixedJoint* each : World::FindAll<FixedJoint>()) {
    EXPECT_LT(Distance(each->Object().ToWorld(each->Anchor()), gear), 0.5);
    EXPECT_TRUE(each->IsActive());
  }
  Cut(gear + Vec2{0, 1}, {1.3, 1.3});
  EXPECT_EQ(joints(), 0u) << "removing the gear must separate the girders, even if metal remains behind it";
}

// The string's hinge is connected to the world, not to the girder at the same position. The string must fall
// anyway.
TEST_F(MetalTest, ObjectsHangingFromAGirderFallWithIt) {
  const Json hung{{"base", "AppleString"}, {"fields", {{"HingeJoint", {{"anchor", {0, 1.4}}}}}}};
  const Template string("string", hung, &Assets::Template);
  SceneObject& girder = *Assets::Instantiate("M_Beam_VLong1"_template, {.position = Vec2{0, 10}});
  girder.Get<Body>()->SetKind(BodyType::Static);
  const SceneObject& held = Instantiate(string, {.position = Vec2{0, 8.1}});
  const SceneObject& fromTheSky = Instantiate(string, {.position = Vec2{20, 8.1}});
  for (const bool isCut : {false, true}) {
    if (isCut) Cut({0, 10}, {4, 4});
    for (const SceneObject* each : {&held, &fromTheSky}) each->Get<Body>()->Wake();
    Run(1);
    EXPECT_EQ(held.Position().y < 7, isCut);
    EXPECT_NEAR(fromTheSky.Position().y, 8.1, 0.1);
  }
  for (const DestructibleSprite* each : World::FindAll<DestructibleSprite>())
    EXPECT_FALSE(each->IsSolidAt({5, 10})) << "the ends of the cut girder must fall, too";
}

TEST_F(MetalTest, AnyHitPutsALanternOut) {
  const SceneObject& lantern = *Assets::Instantiate("Lantern"_template, {.position = Vec2{0, 5}});
  const Ref<SceneObject> lamp = lantern.Find("lamp");
  const auto isLit = [&] { return lamp->Find("_light")->Get<SpriteRenderer>()->Enabled(); };
  Run(3);
  EXPECT_TRUE(isLit());
  EXPECT_NEAR(lamp->Position().y, 5, 0.1) << "the lamp must hang still";
  lamp->Get<LanternController>()->Damage({});
  Run(0.3);
  EXPECT_FALSE(isLit());
  Run(7);
  EXPECT_FALSE(lamp);
}

TEST_F(MetalTest, LanternHangsFromTheWoodenBeamUntilAnExplosion) {
  SceneObject& beam = *Assets::Instantiate("WoodBeam"_template, {.position = Vec2{0, 5}});
  beam.Get<Body>()->SetKind(BodyType::Static);
  const Ref<SceneObject> lamp =
      Assets::Instantiate("HangingLantern"_template, {.position = Vec2{2, 4.5}, .parent = &beam})
          ->Find("lamp");
  Run(0.1);
  lamp->Get<Body>()->Wake();
  Run(2);
  EXPECT_LT(Distance(lamp->Position(), {2, 4.5}), 0.1);
  EXPECT_TRUE(lamp->Find("_light")->Get<SpriteRenderer>()->Enabled());
  Explosion().Burst({5, 3});
  Run(0.5);
  EXPECT_FALSE(lamp->Find("_light")->Get<SpriteRenderer>()->Enabled());
  EXPECT_LT(lamp->Position().y, 4);
}

TEST_F(MetalTest, MetalGirderBreaksInTwoInTheSixthExplosion) {
  SceneObject& beam = *Assets::Instantiate("MetalBeam"_template);
  for (int blast = 1; blast <= 6; ++blast) {
    EXPECT_TRUE(beam.ActiveSelf()) << blast;
    const auto type = static_cast<DestructionType>(blast % 3);  // all types but StoneOnly
    beam.Get<MetalBarricade>()->Damage({.BalkDamage = 300, .Blast = Destruction{type, 2.3}});
  }
  EXPECT_FALSE(beam.ActiveSelf());
  Run(0.1);
  const auto halves = World::FindAll<MetalBarricade>();
  ASSERT_EQ(halves.size(), 2u);
  for (const MetalBarricade* half : halves)
    EXPECT_GT(half->ReceivedDamage(), MetalBarricade::lifePoints / 2)
        << "the halves must keep the damage that the girder has taken";
}

}  // namespace quill
