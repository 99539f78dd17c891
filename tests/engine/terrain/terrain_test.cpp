#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/physics/queries.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/ground.h"
#include "engine/terrain/rock.h"

namespace quill {
namespace {

constexpr unsigned everything = ~0u;

class TerrainTest : public testing::Test {
 protected:
  ~TerrainTest() override {
    World::Reset();
    Physics::Reset();
  }

  DestructibleSprite& Earth(std::vector<Rect> blocks, Vec2 at = {}, std::vector<Rect> holes = {}) {
    SceneObject& object = SceneObject::Create("Ground");
    object.SetPosition(at);
    object.SetActive(false);
    object.SetLayer(12);
    object.Add<Body>().SetKind(BodyType::Static);
    auto& ground = object.Add<Ground>();
    ground.art = std::string("ground/season-1");
    ground.blocks = std::move(blocks);
    ground.holes = std::move(holes);
    object.SetActive(true);
    return *object.Get<DestructibleSprite>();
  }
  Body& Ball(Vec2 at, double radius) {
    SceneObject& object = SceneObject::Create("Ball");
    object.SetPosition(at);
    Body& body = object.Add<Body>();
    object.Add<CircleCollider>().SetRadius(radius);
    return body;
  }
  void Cut(Vec2 at, double size, unsigned mask = everything) {
    Terrain::ApplyStamp(shape, at, {size, size}, 0, StampMode::Cut, mask);
  }
  void Run(double seconds) {
    for (int i = 0; i < seconds * 50; ++i) RunFrame(0.02);
  }

  StampShape shape;
};

TEST_F(TerrainTest, CollidersFollowACutImmediately) {
  Earth({{{-68, -16}, {68, 0}}});
  EXPECT_TRUE(Physics::FirstAtPoint({0, -2}));
  Cut({0, 0}, 13, 1 << 3);
  EXPECT_TRUE(Physics::FirstAtPoint({0, -2}));
  Cut({0, 0}, 13, 1 << 12);
  EXPECT_FALSE(Physics::FirstAtPoint({0, -2}));
  EXPECT_TRUE(Physics::FirstAtPoint({0, -4.2}));
  Terrain::ApplyStamp(shape, {0, 0}, {20, 20}, 0, StampMode::Heal, everything);
  EXPECT_TRUE(Physics::FirstAtPoint({0, -2}));
  EXPECT_FALSE(Physics::FirstAtPoint({0, 0.1}));
}

TEST_F(TerrainTest, BallsRollSmoothlyAcrossTilesAndGrounds) {
  Earth({{{-60, -16}, {0, 0}}});
  Earth({{{0, -16}, {40, 0}}});
  Earth({{{-20, -16}, {60, 0}}}, {20, 0});  // overlaps the second ground
  Body& ball = Ball({-50, 0.5}, 0.5);
  Run(0.5);
  ball.SetVelocity({25, 0});
  ball.SetAngularVelocity(-25 / 0.5 / degreesToRadians);
  double highest = 0;
  for (int i = 0; i < 175; ++i) {
    RunFrame(0.02);
    highest = std::max(highest, std::abs(ball.Velocity().y));
  }
  EXPECT_GT(ball.Object().Position().x, 30);
  EXPECT_LT(highest, 0.05);
}

TEST_F(TerrainTest, UnsupportedEarthFallsEvenAcrossTwoSprites) {
  // A table of earth that stands on one leg. Its top consists of two sprites.
  DestructibleSprite& left = Earth({{{0, 0}, {4, 2}}, {{0, 6}, {4, 8}}, {{0, 2}, {2, 6}}});
  DestructibleSprite& right = Earth({{{4, 0}, {8, 2}}, {{4, 6}, {8, 8}}, {{6, 5}, {8, 6}}});
  int fallen = 0;
  for (DestructibleSprite* each : {&left, &right})
    each->split.Add(each, [&](const std::vector<Ref<DestructibleSprite>>& pieces) {
      fallen += static_cast<int>(pieces.size()) - 1;
    });
  Cut({8, 2}, 2);
  EXPECT_EQ(fallen, 0);  // the left half still supports the right half of the top
  Cut({1, 4}, 6);
  EXPECT_GE(fallen, 1);
  EXPECT_FALSE(left.IsSolidAt({3, 7}));
  EXPECT_FALSE(right.IsSolidAt({7, 7}));
}

TEST_F(TerrainTest, MassOfACutGirderMatchesItsRemainingPixels) {
  SceneObject& object = SceneObject::Create("Beam");
  Body& body = object.Add<Body>();
  auto& beam = object.Add<DestructibleSprite>();
  PixelGrid pixels({-6, -0.5}, 120, 10);
  pixels.Fill({{-6, -0.5}, {6, 0.5}}, true);
  beam.SetPixels(std::move(pixels));
  EXPECT_NEAR(body.Mass(), 12 * 2.5, 1e-6);
  SceneObject& stuckHere = SceneObject::Create("Arrow", &object);
  SceneObject& stuckThere = SceneObject::Create("Arrow", &object);
  stuckHere.SetPosition({-3, 1});
  stuckThere.SetPosition({5, 1});
  std::vector<Ref<DestructibleSprite>> pieces;
  beam.split.Add(&beam, [&](const std::vector<Ref<DestructibleSprite>>& all) { pieces = all; });
  body.SetAngularVelocity(90);
  Cut({2, 0}, 4);
  ASSERT_EQ(pieces.size(), 2u);
  EXPECT_EQ(pieces[0], &beam);
  const Body* other = pieces[1]->Object().Get<Body>();
  const double mass = body.Mass(), radius = 4 * 0.6 / 2;  // a hole is as wide as 60 % of its stamp
  EXPECT_NEAR(mass, (6 + 2 - radius) * 2.5, 0.5);
  EXPECT_NEAR(other->Mass(), (6 - 2 - radius) * 2.5, 0.5);
  EXPECT_GT(other->Velocity().y, 5);  // the loose end keeps the speed of its rotation
  EXPECT_FALSE(pieces[1]->IsSolidAt({-4, 0}));
  EXPECT_TRUE(pieces[1]->IsSolidAt({5, 0}));
  EXPECT_EQ(object.Children(), std::vector{&stuckHere});
  EXPECT_EQ(pieces[1]->Object().Children(), std::vector{&stuckThere});
  beam.indestructible = true;
  Cut({-3, 0}, 4);
  EXPECT_EQ(body.Mass(), mass);
}

TEST_F(TerrainTest, TopOfACutPostFallsWhateverItsAngle) {
  for (const double angle : {90, -90}) {
    SceneObject& object = SceneObject::Create("Post");
    object.SetAngle(angle);
    object.Add<Body>().SetKind(BodyType::Static);
    object.Add<SpriteRenderer>();
    auto& post = object.Add<DestructibleSprite>();
    PixelGrid pixels({-6, -0.5}, 120, 10);
    pixels.Fill({{-6, -0.5}, {6, 0.5}}, true);
    post.SetPixels(std::move(pixels));
    std::vector<Ref<DestructibleSprite>> pieces;
    post.split.Add(&post, [&](const std::vector<Ref<DestructibleSprite>>& all) { pieces = all; });
    Cut({0, 3}, 4);
    ASSERT_EQ(pieces.size(), 2u);
    const Body& top = *pieces[1]->Object().Get<Body>();
    EXPECT_TRUE(pieces[1]->IsSolidAt({0, 5}));
    const double height = top.WorldMassCenter().y;
    Run(0.2);
    EXPECT_LT(top.WorldMassCenter().y, height);
    EXPECT_TRUE(post.IsSolidAt({0, -5}));
    EXPECT_FALSE(post.IsSolidAt({0, 5}));
    object.Destroy();
    pieces[1]->Object().Destroy();
    Run(0.1);
  }
}

TEST_F(TerrainTest, CutGirderStaysUpOnlyWhereItIsSupported) {
  Earth({{{5, -16}, {20, 10}}});
  SceneObject& object = SceneObject::Create("Girder");
  object.Add<Body>().SetKind(BodyType::Static);
  object.Add<SpriteRenderer>();
  auto& girder = object.Add<DestructibleSprite>();
  PixelGrid pixels({-6, -0.5}, 120, 10);
  pixels.Fill({{-6, -0.5}, {6, 0.5}}, true);
  girder.SetPixels(std::move(pixels));
  Cut({0, 1}, 3);  // cuts only a notch
  EXPECT_TRUE(girder.IsSolidAt({-5, 0}));
  Cut({0, 0}, 4);
  EXPECT_FALSE(girder.IsSolidAt({-5, 0}));
  EXPECT_TRUE(girder.IsSolidAt({4, 0}));
}

TEST_F(TerrainTest, StuckArrowOverlapsBothGroundCollidersUntilTheGroundIsGone) {
  Earth({{{-20, -16}, {20, 0}}});
  SceneObject& arrow = SceneObject::Create("Arrow");
  arrow.SetPosition({0, 0.6});
  arrow.SetAngle(-70);
  auto& collider = arrow.Add<BoxCollider>();
  collider.SetSize({2.8, 0.2});
  Collider* found[5];
  EXPECT_EQ(Physics::Overlapping(collider, found).size(), 2u);
  Cut({9, 0}, 13);  // a crater beside the arrow
  EXPECT_EQ(Physics::Overlapping(collider, found).size(), 2u);
  Cut({2, 0}, 13);
  EXPECT_TRUE(Physics::Overlapping(collider, found).empty());
}

TEST_F(TerrainTest, HealingLiftsBuriedBodies) {
  Earth({{{-20, -16}, {20, 0}}});
  Cut({0, 0}, 13);
  Body& ball = Ball({0, -2.5}, 0.8);
  ball.SetGravityScale(3.6);
  Run(1);
  EXPECT_LT(ball.Object().Position().y, -2);
  Terrain::ApplyStamp(shape, {0, 0}, {26, 26}, 0, StampMode::Heal, everything);
  Run(1.5);
  EXPECT_NEAR(ball.Object().Position().y, 0.8, 0.1);
}

TEST_F(TerrainTest, BouldersAreDrawnWithRoundCornersButCollideWithSharpOnes) {
  SceneObject& object = SceneObject::Create("Boulder");
  object.Add<Body>().SetKind(BodyType::Static);
  auto& rock = object.Add<Rock>();
  rock.art = std::string("ground/season-1");
  rock.block = {{-4, -3}, {4, 3}};
  rock.Rebuild();
  EXPECT_TRUE(Physics::FirstAtPoint({-3.95, 2.95}));
  double nearest = 10;
  for (const MeshVertex& each : object.Get<MeshRenderer>()->Parts().front().vertices)
    nearest = std::min(nearest, Distance({each.x, each.y}, {-4, 3}));
  EXPECT_GT(nearest, 0.3);
  EXPECT_LT(nearest, 0.5);
}

TEST_F(TerrainTest, NothingOfABoulderSticksOutAtASharpCorner) {
  SceneObject& object = SceneObject::Create("Horn");
  object.Add<Body>().SetKind(BodyType::Static);
  auto& rock = object.Add<Rock>();
  rock.art = std::string("ground/season-1");
  const Polygon horn{{-10, 0}, {-8, -0.3}, {10, -3}, {10, 3}, {-8, 0.3}};
  for (const Vec2 corner : horn) rock.outline.push_back({.at = corner, .isSharp = true});
  rock.Rebuild();
  const auto& parts = object.Get<MeshRenderer>()->Parts();
  double furthest = 0;
  for (std::size_t i = 0; i + 1 < parts.size(); ++i)  // the last part is the contour
    for (const MeshVertex& each : parts[i].vertices)
      if (const Vec2 at{each.x, each.y}; !Contains(horn, at))
        furthest = std::max(furthest, DistanceToOutline(horn, at));
  EXPECT_LT(furthest, 0.01);
}

TEST_F(TerrainTest, HillThatEndsOutsideTheStageGetsASlope) {
  SceneObject& object = SceneObject::Create("Ground");
  object.SetActive(false);
  auto& ground = object.Add<Ground>();
  ground.art = std::string("ground/season-1");
  ground.blocks = {{{-50, -10}, {50, 0}}, {{-40, 0}, {-30, 4}}, {{10, 0}, {34, 6}}};
  ground.outskirts = {33, 45};
  object.SetActive(true);
  const auto isEarth = [&](Vec2 at) { return object.Get<DestructibleSprite>()->Pixels().AlphaAt(at) > 0; };
  for (const auto& [x, top] : {std::pair{33.5, 6.0}, {35, 5}, {37, 3}, {39, 1}, {41, 0}, {-29, 0}}) {
    EXPECT_TRUE(isEarth({x, top - 0.6})) << x;
    EXPECT_FALSE(isEarth({x, top + 0.6})) << x;
  }
}

TEST_F(TerrainTest, HillsideIsAStraightSlope) {
  SceneObject& object = SceneObject::Create("Ground");
  object.SetActive(false);
  auto& ground = object.Add<Ground>();
  ground.art = std::string("ground/season-1");
  ground.blocks = {{{-30, -10}, {30, 0}}};
  ground.hills = {{{-10, 0}, {-4, 5}, {-2, 5}, {10, 0}, {10, -2}}};
  object.SetActive(true);
  for (const auto& [x, top] :
       {std::pair{-11.0, 0.0}, {-7, 2.5}, {-3, 5}, {1, 3.75}, {4, 2.5}, {7.3, 1.125}}) {
    EXPECT_TRUE(Physics::FirstAtPoint({x, top - 0.06})) << x;
    EXPECT_FALSE(Physics::FirstAtPoint({x, top + 0.06})) << x;
  }
}

TEST_F(TerrainTest, SoilLayersContinueInTheNextGround) {
  const GroundShape hill({{{-20, -10}, {9, 6}}, {{9, -10}, {20, 0}}}, {}, {}, {}, {}, true);
  const double atBorder = hill.SoilTop(10);
  EXPECT_GT(atBorder, 5);
  const GroundShape plain({{{10, -10}, {40, 0}}}, {}, {}, {}, {{10, atBorder}}, true);
  for (const double x : {10.0, 14.0}) EXPECT_NEAR(plain.SoilTop(x), hill.SoilTop(x), 1e-6) << x;
}

TEST_F(TerrainTest, BackWallCoversRoomsAndSlopesDownBesideThem) {
  const std::vector<Rect> cliff{{{-20, -10}, {0, 0}}, {{0, -10}, {30, 6}}};
  const GroundShape solid(cliff, {}, {}, {}, {}, true), hollow(cliff, {{{2, 0}, {5, 4}}}, {}, {}, {}, true),
      pit(cliff, {{{0, 0}, {5, 6}}}, {}, {}, {}, true), shaft(cliff, {{{4, 0}, {7, 6}}}, {}, {}, {}, true),
      gap({{{-20, -10}, {0, 6}}, {{0, -10}, {10, 0}}, {{10, -10}, {30, 6}}}, {{{0, -1}, {10, 1}}}, {}, {}, {},
          true);
  for (const Vec2 top : {Vec2{-5, 0}, {1, 0.6}, {5, 3}, {20, 6}})
    EXPECT_NEAR(solid.BackWallTopAt(top.x), top.y, 0.1) << top.x;
  for (const double x : {1.0, 3.0}) EXPECT_GT(hollow.BackWallTopAt(x), 4) << x;
  // Else the wall would stand in the open air.
  EXPECT_LT(pit.BackWallTopAt(3), 2);
  EXPECT_LT(gap.BackWallTopAt(-0.3), 1);
  EXPECT_NEAR(shaft.BackWallTopAt(5), 6, 0.1);
}

TEST_F(TerrainTest, TurfRunsFromAHillOntoTheStepAtItsFoot) {
  const GroundShape shape({{{-30, -10}, {30, 0}}, {{4, 0}, {12, 2}}}, {}, {{{-10, 6}, {0, 6}, {9, 0}}}, {},
                          {}, true);
  ASSERT_EQ(shape.Slopes().size(), 1);
  EXPECT_NEAR(shape.Slopes()[0].area.max.x, 6, 1e-6);
  EXPECT_TRUE(std::ranges::any_of(shape.Surfaces(), [](const GroundShape::Surface& each) {
    return each.height == 2 && std::abs(each.left - 6) < 1e-6 && each.right == 12;
  }));
}

const MeshRenderer& Drawn(const DestructibleSprite& earth, int order) {
  const std::vector<MeshRenderer*> all = earth.Object().GetAll<MeshRenderer>();
  return **std::ranges::find(all, order, &MeshRenderer::order);
}

TEST_F(TerrainTest, EarthIsDrawnInFrontOfItsWater) {
  Ground::waterSurfacePositions = {{0, -6}, {84, 3}};  // the second entry belongs to the next stage
  const DestructibleSprite& earth = Earth({{{-20, -16}, {20, 0}}});
  Run(0.1);
  const Rect basin = Drawn(earth, Ground::orderInFrontOfWater).Bounds();
  EXPECT_NEAR(basin.min.y, -16, 0.2);
  EXPECT_GT(basin.max.y, -6) << "the earth must also be drawn in front of waves";
  EXPECT_LT(basin.max.y, -4) << "the earth must not hide the feet of characters who stand on it";
  Ground::waterSurfacePositions.clear();
}

bool IsDrawnAt(const DestructibleSprite& earth, Vec2 place, int order = 0) {
  return std::ranges::any_of(Drawn(earth, order).Parts(), [&](const MeshRenderer::Part& part) {
    return std::ranges::any_of(part.vertices, [&](const MeshVertex& each) {
      return Distance({each.x, each.y}, place) < 0.4;
    });
  });
}

TEST_F(TerrainTest, BanksBelowWaterAreDrawnWithASlope) {
  const std::vector<Rect> channel{{{-20, -16}, {-8, 0}}, {{-8, -16}, {8, -6}}, {{8, -16}, {20, 0}}};
  constexpr Vec2 onTheSlide{-6.5, -3.8};
  for (const double water : {Ground::dry, -2.0}) {
    Ground::waterSurfacePositions = {{0, water}};
    DestructibleSprite& earth = Earth(channel);
    Run(0.1);
    EXPECT_EQ(IsDrawnAt(earth, onTheSlide), water != Ground::dry);
    EXPECT_FALSE(earth.IsSolidAt(onTheSlide)) << "the slope must only be drawn, not solid";
    Cut({-8, -4}, 6);
    Run(0.1);
    EXPECT_FALSE(IsDrawnAt(earth, onTheSlide)) << "the slope must disappear with its bank";
    earth.Object().DestroyNow();
  }
  Ground::waterSurfacePositions.clear();
}

TEST_F(TerrainTest, LavaPoolsHaveSlopedSides) {
  const Rect pool{{-6.3, -8}, {6.3, -3.2}};
  constexpr Vec2 onItsSide{-4.6, -6.1};
  for (const bool isFull : {false, true}) {
    if (isFull) Ground::pools = {&pool};
    DestructibleSprite& earth = Earth({{{-20, -16}, {20, 0}}}, {}, {{{-6, -8}, {6, 0.5}}});
    Run(0.1);
    EXPECT_EQ(IsDrawnAt(earth, onItsSide, Ground::orderInFrontOfWater), isFull)
        << "earth must cover the corner of a pool only if the pool contains lava";
    earth.Object().DestroyNow();
  }
  Ground::pools.clear();
}

TEST_F(TerrainTest, OversizedRockAndGroundAreLoggedOnce) {
  const Rect absurd{{-1e6, -1e6}, {1e6, 1e6}};
  const int before = Log::ErrorCount();
  SceneObject& object = SceneObject::Create("Mistyped");
  object.SetActive(false);
  object.Add<Rock>().block = absurd;
  object.Add<Ground>().blocks = {absurd};
  object.SetActive(true);
  EXPECT_EQ(Log::ErrorCount(), before + 2);
  Run(0.1);
}

}  // namespace
}  // namespace quill
