// Tests ropes, waves on the water's surface, and how much of a body is under water.
#include <gtest/gtest.h>

#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/submersion.h"
#include "engine/physics/verlet_rope.h"
#include "engine/physics/water_surface.h"

namespace quill {

namespace {

double LengthOf(const VerletRope& strand) {
  double length = 0;
  for (int i = 1; i < strand.Count(); ++i) length += Distance(strand.PositionOf(i - 1), strand.PositionOf(i));
  return length;
}

void Steps(VerletRope& strand, int count) {
  for (int i = 0; i < count; ++i) strand.Step();
}

}  // namespace

TEST(VerletRope, SagsKeepsItsLengthAndComesToRest) {
  VerletRope strand({0, 0}, {8, 0}, 21, 10);
  Steps(strand, 10);
  strand.PushAway({4, -3}, 6, 30);
  Steps(strand, 600);
  EXPECT_TRUE(strand.IsAtRest());
  EXPECT_NEAR(LengthOf(strand), 10, 0.3);
  EXPECT_EQ(strand.PositionOf(0), Vec2(0, 0));
  EXPECT_EQ(strand.PositionOf(20), Vec2(8, 0));
  EXPECT_NEAR(strand.PositionOf(10).x, 4, 0.05);
  EXPECT_LT(strand.PositionOf(10).y, -2);

  strand.end = Vec2{9, 1};
  strand.Step();
  EXPECT_FALSE(strand.IsAtRest());
}

TEST(VerletRope, PiecesOfACutRopeHangFromTheirAttachedEnds) {
  VerletRope upper({0, 0}, {8, 0}, 17, 9);
  Steps(upper, 300);
  VerletRope lower = upper.Cut(upper.NearestPoint({4, -2}));
  EXPECT_EQ(upper.Count() + lower.Count(), 18);  // both pieces keep the point of the cut
  Steps(upper, 600);
  Steps(lower, 600);
  EXPECT_NEAR(upper.PositionOf(upper.Count() - 1).x, 0, 0.1);
  EXPECT_NEAR(lower.PositionOf(0).x, 8, 0.1);
  EXPECT_LT(lower.PositionOf(0).y, -3.5);
}

TEST(WaterSurface, WaveSpreadsToBothSidesAndSubsides) {
  WaterSurface skin(100);
  skin.Push(-10, 2, -15);
  for (int i = 0; i < 50; ++i) skin.Step();
  EXPECT_FALSE(skin.IsAtRest());
  EXPECT_NEAR(skin.HeightAt(-16), skin.HeightAt(-4), 1e-9);
  EXPECT_GT(std::abs(skin.HeightAt(-20)), 0.01);
  for (int i = 0; i < 1500; ++i) skin.Step();
  EXPECT_TRUE(skin.IsAtRest());
}

TEST(Submersion, GivesAreaShareAndCenterOfTheSubmergedPart) {
  SceneObject& object = SceneObject::Create("Crate");
  object.SetAngle(45);
  object.Add<BoxCollider>().SetSize({2, 2});
  const Body& crate = object.Add<Body>();
  const Submersion half = SubmersionOf(crate, 0);
  EXPECT_NEAR(half.area, 2, 1e-5);
  EXPECT_NEAR(half.share, 0.5, 1e-5);
  EXPECT_NEAR(Distance(half.center, {0, -std::sqrt(2.0) / 3}), 0, 1e-5);
  EXPECT_EQ(SubmersionOf(crate, -2).area, 0);
  EXPECT_NEAR(SubmersionOf(crate, 2).share, 1, 1e-5);

  object.Get<BoxCollider>()->SetEnabled(false);
  object.Add<CircleCollider>().SetRadius(1);
  EXPECT_NEAR(SubmersionOf(crate, 0).area, std::numbers::pi / 2, 1e-5);
  World::Reset();
  Physics::Reset();
}

}  // namespace quill
