#include "engine/physics/soft_body.h"

#include <gtest/gtest.h>

#include "engine/data/thin_plate.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/layers.h"
#include "engine/physics/physics.h"

namespace quill {
namespace {

class SoftBodyTest : public testing::Test {
 protected:
  static constexpr int jellyLayer = 16;

  SoftBodyTest() {
    Json table = {{"layers", Json::array()}};
    for (int i = 0; i < Layers::count; ++i)
      table["layers"].push_back({{"name", std::to_string(i)}, {"touches", Json::array()}});
    table["layers"][0]["touches"] = {jellyLayer};
    table["layers"][jellyLayer]["touches"] = {0};
    Layers::SetCollisionTable(table);
    SceneObject& floor = SceneObject::Create("Floor");
    floor.SetPosition({0, -1});
    floor.Add<BoxCollider>().SetSize({5000, 2});

    SceneObject& object = SceneObject::Create("Jelly");
    object.SetActive(false);
    object.SetLayer(jellyLayer);
    object.SetPosition({0, 2.2});
    const Vec2 places[]{{0, 1.4},   {-1.1, 1.1}, {-1.4, 0}, {-1.8, -1.6},
                        {0, -1.55}, {1.8, -1.6}, {1.4, 0},  {1.1, 1.1}};
    for (int i = 0; i < 8; ++i)
      SceneObject::Create("Bone" + std::to_string(i + 1), &object).SetLocalPosition(places[i]);
    jelly = &object.Add<SoftBody>();
    jelly->figure = object;
    object.SetActive(true);
  }
  ~SoftBodyTest() override {
    World::Reset();
    Physics::Reset();
    Layers::Reset();
  }

  static void Steps(int count) {
    World::RunStartHooks();
    for (int i = 0; i < count; ++i) {
      World::RunHook(Hook::PhysicsStep, &Component::OnPhysicsStep);
      Physics::Step();
    }
  }
  Vec2 At(int body) const { return jelly->Bodies()[body]->Object().Position() - jelly->Object().Position(); }
  double FarthestOff() const {
    double off = 0;
    for (int i = 1; i < 9; ++i) off = std::max(off, Distance(At(i), jelly->RestShape()[i]));
    return off;
  }

  SoftBody* jelly = nullptr;
};

TEST_F(SoftBodyTest, StandsAndFallsAsleep) {
  Steps(250);
  EXPECT_FALSE(jelly->Bodies()[0]->Awake());
  EXPECT_NEAR(jelly->Object().Position().x, 0, 0.05);
  EXPECT_LT(FarthestOff(), 0.3);
}

TEST_F(SoftBodyTest, RecoversItsShapeAfterAnyKick) {
  Steps(100);
  for (int kick = 0; kick < 48; ++kick) {
    const Vec2 speed = FromAngle(kick * 67) * 100;
    for (int i = 0; i <= kick % 9; ++i) {
      Body& body = *jelly->Bodies()[(kick + i) % 9];
      body.SetVelocity(body.Velocity() + speed);
    }
    for (int i = 0; i < 500 && (i < 10 || jelly->Bodies()[0]->Awake()); ++i) {
      Steps(1);
      for (const auto& each : jelly->Bodies()) ASSERT_GT(each->Object().Position().y, 0) << "kick " << kick;
    }
    EXPECT_LT(FarthestOff(), 0.3) << "kick " << kick;
    jelly->Object().SetPosition({0, jelly->Object().Position().y});
  }
}

TEST_F(SoftBodyTest, MovingTheKinematicCenterMovesTheWholeBody) {
  Body& middle = *jelly->Bodies()[0];
  middle.SetKind(BodyType::Kinematic);
  jelly->Object().SetPosition({0, 8});
  Steps(250);
  for (const auto& each : jelly->Bodies()) EXPECT_FALSE(each->Awake());
  middle.SetVelocity({2, 3});
  Steps(100);
  EXPECT_NEAR(jelly->Object().Position().x, 4, 0.01);
  EXPECT_NEAR(jelly->Object().Position().y, 14, 0.01);
  EXPECT_LT(FarthestOff(), 0.3);
}

TEST(ThinPlateTest, InterpolatesBetweenItsPoints) {
  const std::vector<Vec2> points{{0, 0}, {4, 0}, {4, 3}, {0, 3}, {1, 2}};
  const ThinPlate plate(points);
  const auto bent = [&](Vec2 place, auto move) {
    const std::vector<double> pulls = plate.WeightsAt(place);
    Vec2 at;
    for (std::size_t i = 0; i < points.size(); ++i) at += move(points[i]) * pulls[i];
    return at;
  };
  const auto slant = [](Vec2 p) { return Vec2{2 * p.x - p.y + 1, 0.5 * p.y + p.x}; };
  const auto dent = [](Vec2 p) { return p == Vec2{1, 2} ? Vec2{1.5, 1.5} : p; };
  EXPECT_LT(Distance(bent({2.5, 5}, slant), slant({2.5, 5})), 1e-6);
  EXPECT_LT(Distance(bent({1, 2}, dent), {1.5, 1.5}), 1e-6);
  EXPECT_LT(Distance(bent({4, 3}, dent), {4, 3}), 1e-6);
}

}  // namespace
}  // namespace quill
