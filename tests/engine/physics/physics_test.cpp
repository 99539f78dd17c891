#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/physics/physics.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"

namespace quill {
namespace {

struct Touch {
  std::string kind, other;
  double speed;
  Vec2 normal;
};

// Records the contacts of its object, and may destroy the other object.
class Listener : public Component {
 public:
  void OnContact(const Contact& contact) override {
    touches.push_back({"enter", NameOf(contact.other), contact.speed, contact.normal});
    if (destroyOther && contact.other) contact.other->DestroyNow();
  }
  void OnContactExit(const Contact& contact) override {
    touches.push_back({"exit", NameOf(contact.other), 0, {}});
  }
  void OnTrigger(const Trigger& trigger) override {
    touches.push_back({"trigger", NameOf(trigger.other), 0, {}});
  }
  void OnTriggerStay(const Trigger&) override { ++stays; }
  void OnTriggerExit(const Trigger& trigger) override {
    touches.push_back({"leave", NameOf(trigger.other), 0, {}});
  }
  std::string Story() const {
    std::string story;
    for (const Touch& each : touches) story += each.kind + " " + each.other + "; ";
    return story;
  }

  std::vector<Touch> touches;
  int stays = 0;
  bool destroyOther = false;

 private:
  static std::string NameOf(const Ref<SceneObject>& object) { return object ? object->name : "nobody"; }
};

class PhysicsTest : public testing::Test {
 protected:
  ~PhysicsTest() override {
    World::Reset();
    Physics::Reset();
    Layers::Reset();
    Time::Reset();
  }

  static SceneObject& Make(std::string name, Vec2 at, SceneObject* parent = nullptr) {
    SceneObject& object = SceneObject::Create(std::move(name), parent);
    object.SetPosition(at);
    return object;
  }
  static SceneObject& Box(std::string name, Vec2 at, Vec2 size, SceneObject* parent = nullptr) {
    SceneObject& object = Make(std::move(name), at, parent);
    object.Add<BoxCollider>().SetSize(size);
    return object;
  }
  static Body& Loose(std::string name, Vec2 at, Vec2 size = {1, 1}) {
    return Box(std::move(name), at, size).Add<Body>();
  }
  static void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds / Time::physicsStep); ++i) RunFrame(Time::physicsStep);
  }
};

TEST_F(PhysicsTest, CollidersAttachToTheClosestParentBodyImmediately) {
  Body& hull = Loose("Hull", {0, 0});
  Body& other = Loose("Other", {10, 0});
  SceneObject& part = Box("Part", {2, 0}, {1, 1}, &hull.Object());
  Collider& collider = *part.Get<Collider>();
  EXPECT_EQ(collider.AttachedBody(), &hull);
  EXPECT_EQ(hull.Colliders().size(), 2u);
  EXPECT_NEAR(hull.WorldMassCenter().x, 1, 1e-5);

  part.SetParent(&other.Object());
  EXPECT_EQ(collider.AttachedBody(), &other);
  EXPECT_EQ(hull.Colliders().size(), 1u);
  EXPECT_NEAR(other.WorldMassCenter().x, 6, 1e-5);  // the part kept its world position

  Body& own = part.Add<Body>();
  EXPECT_EQ(collider.AttachedBody(), &own);
  EXPECT_EQ(other.Colliders().size(), 1u);
  own.Destroy();
  World::DestroyPending();
  EXPECT_EQ(collider.AttachedBody(), &other);
  EXPECT_EQ(other.Colliders().size(), 2u);

  other.SetSimulated(false);  // disables all colliders of the body, too
  Collider* found[4];
  EXPECT_EQ(Physics::InCircle({6, 0}, 8, found).size(), 1u);
}

TEST_F(PhysicsTest, MassStaysWhenCollidersChange) {
  Body& body = Loose("Crate", {0, 0});
  body.SetMass(20);
  body.SetGravityScale(0);
  SceneObject& part = Box("Part", {0, 3}, {2, 2}, &body.Object());
  body.AddImpulse({200, 0});
  EXPECT_NEAR(body.Velocity().x, 10, 1e-4);
  part.DestroyNow();
  EXPECT_NEAR(body.WorldMassCenter().y, 0, 1e-5);
  body.AddImpulse({200, 0});
  EXPECT_NEAR(body.Velocity().x, 20, 1e-3);
}

TEST_F(PhysicsTest, ContactReportsTheImpactSpeedOncePerCollider) {
  // The concave outline makes several shapes, but still a single collider.
  SceneObject& ground = Make("Ground", {0, 0});
  ground.Add<PolygonCollider>().SetPoints(
      {{-10, -2}, {10, -2}, {10, 2}, {9, 2}, {9, 0}, {-9, 0}, {-9, 2}, {-10, 2}});
  Body& ball = Loose("Ball", {0, 5.5}, {1, 1});
  SceneObject& bumper = Box("Bumper", {0, 4.9}, {1, 1}, &ball.Object());
  Listener& onBody = ball.Object().Add<Listener>();
  Listener& onPart = bumper.Add<Listener>();
  Listener& onGround = ground.Add<Listener>();
  Run(1.5);
  ASSERT_EQ(onPart.Story(), "enter Ground; ");
  EXPECT_EQ(onBody.Story(), "enter Ground; ");
  EXPECT_EQ(onGround.Story(), "enter Ball; ");  // not the bumper, which has no body
  const double fallen = std::sqrt(2 * 9.81 * 4.4);
  EXPECT_NEAR(onPart.touches[0].speed, fallen, 0.3);
  EXPECT_NEAR(onPart.touches[0].normal.y, 1, 1e-4);
  EXPECT_NEAR(onGround.touches[0].normal.y, -1, 1e-4);

  ball.SetKind(BodyType::Kinematic);  // rebuilding the shapes of touching colliders ends no contact
  bumper.Get<BoxCollider>()->SetFriction(0.1);
  bumper.Get<BoxCollider>()->SetSize({1, 1.001});
  ball.SetKind(BodyType::Dynamic);
  Run(0.1);
  EXPECT_EQ(onPart.Story(), "enter Ground; ");
  bumper.Get<BoxCollider>()->SetEnabled(false);
  Run(0.02);
  EXPECT_EQ(onGround.Story(), "enter Ball; exit Ball; ");
}

TEST_F(PhysicsTest, TriggersDetectObjectsWithoutADynamicBody) {
  SceneObject& cable = Box("Cable", {0, 0}, {4, 1});  // an object without a body
  SceneObject& lift = Box("Lift", {1, 0}, {1, 1});
  lift.Add<Body>().SetKind(BodyType::Kinematic);
  SceneObject& faraway = Box("Far", {30, 0}, {1, 1});
  Listener& onCable = cable.Add<Listener>();
  Listener& onFaraway = faraway.Add<Listener>();

  SceneObject& area = Make("Area", {0, 1});
  area.Add<CircleCollider>().SetRadius(2);
  area.Get<CircleCollider>()->SetTrigger(true);
  Listener& onArea = area.Add<Listener>();
  Run(0.04);
  EXPECT_EQ(onArea.Story(), "trigger Cable; trigger Lift; ");
  EXPECT_EQ(onCable.Story(), "trigger Area; ");
  EXPECT_EQ(onArea.stays, 2);

  lift.SetPosition({30, 0});  // moved without a velocity
  Run(0.02);
  EXPECT_EQ(onArea.Story(), "trigger Cable; trigger Lift; leave Lift; ");
  area.DestroyNow();
  Run(0.02);
  EXPECT_EQ(onCable.Story(), "trigger Area; leave nobody; ");
  EXPECT_EQ(onFaraway.Story(), "");
}

TEST_F(PhysicsTest, FastTriggersReportAllOverlapsInOrder) {
  for (int i = 0; i < 50; ++i) {
    SceneObject& behind = Box("Behind", {0.7, 0}, {0.3, 4});
    SceneObject& before = Box("Before", {0, 0}, {0.3, 4});
    SceneObject& shot = Make("Shot", {-10 - i * 0.033, 0});
    auto& ball = shot.Add<CircleCollider>();
    ball.SetRadius(0.3);
    ball.SetTrigger(true);
    Body& body = shot.Add<Body>();
    body.SetGravityScale(0);
    body.SetContinuousCollision(true);
    body.SetVelocity({80, 0});
    const auto& listener = shot.Add<Listener>();
    Run(0.3);
    const auto first = listener.Story().find("trigger Before"),
               second = listener.Story().find("trigger Behind");
    EXPECT_LT(first, second) << i;
    EXPECT_NE(second, std::string::npos) << i;
    for (SceneObject* each : {&behind, &before, &shot}) each->DestroyNow();
  }
}

TEST_F(PhysicsTest, KinematicLimbMovesWithItsParentUntilItBecomesDynamic) {
  SceneObject& ground = Box("Ground", {0, -1}, {20, 2});
  Body& trunk = Loose("Trunk", {0, 4}, {1, 2});
  Body& limb = Box("Limb", {0, 2.5}, {0.5, 0.5}, &trunk.Object()).Add<Body>();
  limb.SetKind(BodyType::Kinematic);
  HingeJoint& hip = limb.Object().Add<HingeJoint>();
  hip.SetConnectedBody(&trunk);
  Listener& listener = limb.Object().Add<Listener>();
  Run(0.5);
  EXPECT_NEAR(trunk.Object().Position().y - limb.Object().Position().y, 1.5, 1e-6);
  Run(1);
  ASSERT_EQ(listener.Story(), "enter Ground; ");
  EXPECT_NEAR(listener.touches[0].speed, std::sqrt(2 * 9.81 * 2.25), 0.3);
  EXPECT_NEAR(trunk.Object().Position().y, 1, 0.03);  // the limb doesn't support the trunk

  trunk.Object().SetPosition({0, 8});
  const Vec2 before = limb.Object().Position();
  limb.SetKind(BodyType::Dynamic);
  EXPECT_EQ(limb.Object().Position(), before);
  trunk.SetKind(BodyType::Static);
  Run(1);
  EXPECT_TRUE(hip.IsActive());
  EXPECT_NEAR(Distance(limb.Object().Position(), before), 0, 0.02);  // the joint holds the limb there
  hip.SetEnabled(false);
  Run(0.5);
  EXPECT_LT(limb.Object().Position().y, before.y - 1);
  (void)ground;
}

TEST_F(PhysicsTest, ContactHandlersMayDestroyObjects) {
  Box("Ground", {0, -1}, {20, 2}).Add<Listener>().destroyOther = true;
  for (int i = 0; i < 10; ++i) Loose("Crate", {i * 0.9 - 4, 0.6 + i * 0.3});
  Run(1);
  EXPECT_EQ(World::FindObject("Crate"), nullptr);
}

TEST_F(PhysicsTest, QueriesFindNewAndMovedObjectsImmediately) {
  Layers::SetCollisionTable(
      Json::parse(R"({"layers": [{"name": "A", "touches": [0]}, {"name": "B", "touches": [1]},
                                           {"name": "C", "touches": [2]}],
                                "unseenByQueries": [2]})"));
  SceneObject& near = Box("Near", {3, 0}, {1, 1});
  SceneObject& far = Box("Far", {6, 0}, {1, 1});
  SceneObject& hidden = Box("Hidden", {1, 0}, {1, 1});
  hidden.SetLayer(2);
  far.Get<Collider>()->SetTrigger(true);
  Collider* found[4];
  Physics::Hit hits[4];
  EXPECT_EQ(Physics::InCircle({0, 0}, 10, found).size(), 2u);
  EXPECT_EQ(&found[0]->Object(), &near);
  EXPECT_EQ(Physics::InCircle({0, 0}, 10, found, {.triggers = false}).size(), 1u);
  EXPECT_EQ(Physics::InCircle({0, 0}, 10, found, {.layers = Layers::all}).size(), 3u);

  near.SetPosition({7.5, 0});
  ASSERT_EQ(Physics::RayAll({0, 0}, {1, 0}, Physics::endless, hits).size(), 2u);
  EXPECT_EQ(&hits[0].Object(), &far);
  EXPECT_NEAR(hits[1].distance, 7, 1e-4);
  EXPECT_EQ(hits[1].normal, Vec2(-1, 0));
  near.SetLocalScale({2, 2});
  EXPECT_NEAR(Physics::Ray({0, 0}, {1, 0}, 20, {.triggers = false}).distance, 6.5, 1e-4);

  ASSERT_EQ(Physics::CastCircleAll({0, 1.2}, 0.5, {1, 0}, 20, hits, {.triggers = false}).size(), 1u);
  EXPECT_NEAR(Distance(hits[0].center, {6.5, 1}), 0.5, 0.01);  // the circle touches the box's corner
  EXPECT_TRUE(Physics::CastCircleAll({0, 1.6}, 0.5, {1, 0}, 20, hits).empty());
  ASSERT_EQ(Physics::CastBoxAll({0, 0}, {2, 1}, 0, {1, 0}, 20, hits, {.triggers = false}).size(), 1u);
  EXPECT_NEAR(hits[0].distance, 5.5, 0.01);
  EXPECT_EQ(Physics::Overlapping(*near.Get<Collider>(), found).size(), 1u);
  EXPECT_EQ(near.Get<Collider>()->ClosestPoint({7.2, 0.4}), Vec2(7.2, 0.4));
  EXPECT_NEAR(near.Get<Collider>()->ClosestPoint({7.5, 5}).y, 1, 1e-5);
  far.SetActive(false);
  EXPECT_FALSE(Physics::FirstAtPoint({6, 0}));
}

// Explosions query their surroundings once instead of once per splinter. Splinters must bounce off the same
// things either way.
TEST_F(PhysicsTest, CachedLineCastsFindTheSameHitsAsSingleOnes) {
  Box("Floor", {0, -1}, {20, 2});
  Box("Crate", {1, 1}, {2, 2}).SetAngle(30);
  Box("Sight", {-1, 1}, {2, 2}).Get<Collider>()->SetTrigger(true);
  const Physics::Filter filter{.triggers = false};
  Physics::Step();
  const Physics::LineCastCache near({{-4, -1}, {4, 4}}, filter);
  int hits = 0;
  for (int i = 0; i < 200; ++i) {
    const Vec2 from{-4 + i * 0.04, 0.5 + i % 7 * 0.5}, to = from + FromAngle(i * 47) * 0.5;
    const Physics::Hit alone = Physics::Line(from, to, filter), together = near.Line(from, to);
    EXPECT_EQ(together.collider, alone.collider);
    EXPECT_EQ(together.point, alone.point);
    EXPECT_EQ(together.normal, alone.normal);
    hits += alone ? 1 : 0;
  }
  EXPECT_GT(hits, 20);
}

TEST_F(PhysicsTest, OutlinesMayBeConcaveAndHaveHoles) {
  SceneObject& frame = Make("Frame", {0, 0});
  const Outline outer{{-4, -4}, {-4, 4}, {0, 3},
                      {4, 4},   {4, -4}, {4, -4}};  // clockwise, with a duplicate corner
  const Outline hole{{-2, -2}, {-2, 2}, {2, 2}, {2, 0}, {2, -2}};
  frame.Add<PolygonCollider>().SetOutlines({outer, hole});
  const Collider& collider = *frame.Get<Collider>();
  for (const Vec2 inside : {Vec2{-3, 0}, Vec2{3, 3.5}, Vec2{0, -3}, Vec2{0, 2.5}})
    EXPECT_TRUE(collider.Contains(inside)) << inside.x << " " << inside.y;
  for (const Vec2 outside : {Vec2{0, 0}, Vec2{1.9, 1.9}, Vec2{0, 3.5}})
    EXPECT_FALSE(collider.Contains(outside));
  frame.SetLocalScale({-1, 1});  // mirrored
  EXPECT_TRUE(collider.Contains({-3, 3.5}));
}

TEST_F(PhysicsTest, ObjectsOnSeparateLayersAndIgnoredPairsDoNotCollide) {
  Layers::SetCollisionTable(
      Json::parse(R"({"layers": [{"name": "A", "touches": [0]}, {"name": "B", "touches": []}]})"));
  SceneObject& ground = Box("Ground", {0, -1}, {20, 2});
  Body& rests = Loose("Rests", {0, 0.5});
  Body& ignores = Loose("Ignores", {3, 0.5});
  Body& ghost = Loose("Ghost", {6, 0.5});
  ignores.Object().SetActive(false);
  ignores.Object().Get<Collider>()->Ignore(*ground.Get<Collider>());
  ignores.Object().SetActive(true);
  ghost.Object().SetLayer(1);
  Run(1);
  EXPECT_NEAR(rests.Object().Position().y, 0.5, 0.02);
  EXPECT_LT(ignores.Object().Position().y, -3);
  EXPECT_LT(ghost.Object().Position().y, -3);
  rests.Object().SetLayer(1);  // a new layer takes effect even while the body rests
  Run(1);
  EXPECT_LT(rests.Object().Position().y, -3);
}

TEST_F(PhysicsTest, IgnoringABodyIgnoresAllItsColliders) {
  Body& table = Loose("Table", {0, 0}, {4, 1});
  table.SetKind(BodyType::Kinematic);
  Box("Vase", {0, 1}, {1, 1}, &table.Object());
  Body& ghost = Loose("Ghost", {0, 4});
  Box("Hat", {0, 5}, {1, 1}, &ghost.Object());
  ghost.Ignore(table);
  Run(2);
  EXPECT_LT(ghost.Object().Position().y, -3);
}

TEST_F(PhysicsTest, FrozenBodiesOnlyMoveWithTheirParent) {
  Body& rail = Loose("Rail", {0, 0});
  rail.Freeze(true, false, true);
  rail.AddImpulse({50, 0});
  Body& raft = Loose("Raft", {20, 0});
  raft.SetGravityScale(0);
  Body& arrow = Box("Arrow", {20, 1}, {0.2, 2}).Add<Body>();
  arrow.SetVelocity({30, 0});
  arrow.Freeze(true, true, true);
  arrow.Object().SetParent(&raft.Object());
  Body& loose = Box("Loose", {20, 5}, {1, 1}, &raft.Object()).Add<Body>();
  loose.SetGravityScale(0);
  raft.SetVelocity({2, 0});
  Run(1);
  EXPECT_NEAR(rail.Object().Position().x, 0, 0.01);
  EXPECT_LT(rail.Object().Position().y, -4);
  EXPECT_NEAR(raft.Object().Position().x, 22, 0.01);
  EXPECT_NEAR(arrow.Object().Position().x, 22, 0.01);
  EXPECT_NEAR(loose.Object().Position().x, 20, 1e-5);
}

TEST_F(PhysicsTest, MovingPlatformsCarryTheObjectsOnThem) {
  Body& wagon = Box("Wagon", {0, 0}, {10, 4}).Add<Body>();
  wagon.SetKind(BodyType::Kinematic);
  Body& deck = Box("Deck", {0, 3}, {10, 1}, &wagon.Object()).Add<Body>();
  Body& barrel = Box("Barrel", {2, 4.5}, {2, 2}, &deck.Object()).Add<Body>();
  for (Body* each : {&deck, &barrel}) {
    each->SetKind(BodyType::Kinematic);
    each->SetIsPlatform(true);
  }
  Body& low = Loose("Low", {-2, 4.5}, {2, 2});
  Body& high = Loose("High", {2, 6.5}, {2, 2});
  for (int i = 0; i < 200; ++i) {  // the wagon drives, and rocks like a raft
    wagon.SetVelocity({4 * std::sin(i * 0.0157), std::sin(i * 0.04)});
    wagon.SetAngularVelocity(4 * std::cos(i * 0.04));
    RunFrame(0.02);
  }
  wagon.SetVelocity({});
  wagon.SetAngularVelocity(0);
  Run(2);
  EXPECT_GT(wagon.Object().Position().x, 9);
  EXPECT_NEAR(Distance(deck.Object().ToLocal(low.Object().Position()), {-2, 1.5}), 0, 0.2);
  EXPECT_NEAR(Distance(barrel.Object().ToLocal(high.Object().Position()), {0, 2}), 0, 0.2);
  EXPECT_FALSE(low.Awake());
  EXPECT_FALSE(high.Awake());
}

TEST_F(PhysicsTest, WalkersDoNotTripOverPlanksLaidEndToEnd) {
  // Every second plank is slightly higher, as happens when planks settle.
  for (int i = 0; i < 10; ++i) Box("Plank", {i * 4.0, -0.25 + i % 2 * 0.02}, {4, 0.5});
  Body& walker = Loose("Walker", {0, 2.55}, {2.2, 5});
  walker.Object().Get<Collider>()->SetFriction(0.3);
  walker.SetMass(20);
  walker.SetGravityScale(3.6);
  walker.SetIsWalker(true);
  for (int i = 0; i < 200; ++i) {
    walker.SetVelocity({7, walker.Velocity().y});
    Run(Time::physicsStep);
    ASSERT_LT(std::abs(SignedAngle(walker.Object().Angle())), 8) << "at " << walker.Object().Position().x;
    ASSERT_LT(std::abs(walker.Velocity().y), 4.5);
  }
  EXPECT_GT(walker.Object().Position().x, 27);
}

TEST_F(PhysicsTest, StacksFallAsleepAndWakeWhenTheGroundBelowIsDestroyed) {
  SceneObject& ground = Box("Ground", {0, -1}, {20, 2});
  std::vector<Body*> tower;
  for (int i = 0; i < 8; ++i) {
    tower.push_back(&Loose("Crate", {0, 1.5 + 3 * i}, {3, 3}));
    tower.back()->SetGravityScale(3.6);
  }
  Run(3);
  for (Body* each : tower) EXPECT_FALSE(each->Awake());
  ground.DestroyNow();
  Run(0.5);
  EXPECT_LT(tower[7]->Object().Position().y, 20);
}

TEST_F(PhysicsTest, SleepingBlockFallsWhenItsSupportIsKnockedAway) {
  const Template block("Block",
                       Json::parse(R"({"fields": {"Body": {"startAwake": false}, "BoxCollider": {}}})"), {});
  Box("Ground", {0, -1}, {100, 2});
  Instantiate(block, {.position = Vec2{0, 0.5}});
  Body& ball = Loose("Ball", {-0.78, 0.5}, {0.6, 0.6});
  const SceneObject& above = Instantiate(block, {.position = Vec2{0, 1.5}});
  ball.SetMass(1000);
  ball.SetVelocity({90, 0});
  Run(1);
  EXPECT_LT(above.Position().y, 1.2);
}

TEST_F(PhysicsTest, SimulationIsDeterministic) {
  const auto play = [] {
    SceneObject& ground = Make("Ground", {0, 0});
    ground.Add<EdgeCollider>().SetPoints({{-30, 4}, {-5, 0}, {5, 0}, {30, 4}});
    std::vector<Body*> bodies;
    for (int i = 0; i < 60; ++i) {
      bodies.push_back(&Loose("Crate", {(i % 10) * 2.1 - 10, 5 + i / 10 * 1.7}, {1 + i % 3 * 0.4, 1}));
      bodies.back()->SetAngularVelocity(i * 20);
    }
    bodies[3]->Object().Add<HingeJoint>().SetConnectedBody(bodies[4]);
    Run(4);
    std::vector<double> result;
    for (Body* each : bodies) {
      result.push_back(each->Object().Position().x);
      result.push_back(each->Object().Position().y);
      result.push_back(each->Object().Angle());
    }
    World::Reset();
    Physics::Reset();
    Time::Reset();
    return result;
  };
  EXPECT_EQ(play(), play());
}

TEST_F(PhysicsTest, DrawnPositionIsInterpolated) {
  Body& ball = Loose("Ball", {0, 0});
  ball.SetGravityScale(0);
  ball.SetVelocity({50, 0});
  SceneObject& picture = Make("Picture", {0, 1}, &ball.Object());
  Run(0.04);
  EXPECT_NEAR(ball.Object().Position().x, 2, 1e-5);
  EXPECT_NEAR(Physics::InterpolatedTransform(picture, 0.25).origin.x, 1.25, 1e-5);
  ball.Object().SetPosition({9, 0});  // jumps aren't interpolated
  EXPECT_NEAR(Physics::InterpolatedTransform(picture, 0.25).origin.x, 9, 1e-5);
}

// The origin of wreckage stays at the origin of the level, however far away the wreckage falls.
TEST_F(PhysicsTest, BodyFarFromItsOriginIsDrawnSpinningAroundItsCenter) {
  Body& wreck = Loose("Wreck", {0, 0});
  wreck.Get<Collider>()->SetOffset({200, 0});
  wreck.SetGravityScale(0);
  Run(0.02);
  wreck.SetAngularVelocity(400);
  const SceneObject& piece = Make("Piece", {200, 0}, &wreck.Object());
  Run(0.1);
  for (const double share : {0.0, 0.5, 1.0})
    EXPECT_LT(Distance(Physics::InterpolatedTransform(piece, share).origin, {200, 0}), 0.01) << share;
}

}  // namespace
}  // namespace quill
