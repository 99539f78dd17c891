#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/object/world.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/texture.h"
#include "engine/time/clock.h"

namespace quill {

class Scorchable : public Component {
 public:
  void OnParticleHit(SceneObject& particles) override {
    ++hits;
    hitBy = particles;
  }
  int hits = 0;
  Ref<SceneObject> hitBy;
};

class ParticleTest : public testing::Test {
 protected:
  void SetUp() override {
    Time::Reset();
    World::Reset();
    Physics::Reset();
    smoke = &SceneObject::Create("Smoke").Add<ParticleSystem>();
    smoke->speed = 0;
    RunFrame(0);
  }
  void TearDown() override { World::Reset(); }

  ParticleSystem* smoke = nullptr;
};

TEST_F(ParticleTest, EmitsParticlesOnlyDuringItsDuration) {
  smoke->rate = 10;
  smoke->bursts = {{0, 5}, {0.5, 7}};
  smoke->lifetime = 10;
  RunFrame(0.1);
  EXPECT_EQ(smoke->Count(), 5 + 1);
  for (int i = 0; i < 12; ++i) RunFrame(0.1);
  EXPECT_EQ(smoke->Count(), 5 + 7 + 10);
  EXPECT_FALSE(smoke->IsPlaying());
  EXPECT_TRUE(smoke->IsAlive());
  for (int i = 0; i < 110; ++i) RunFrame(0.1);
  EXPECT_FALSE(smoke->IsAlive());
}

TEST_F(ParticleTest, BurstsRepeatInEachLoop) {
  smoke->loops = true;
  smoke->duration = 0.45;
  smoke->rate = 0;
  smoke->bursts = {{0, 5}};
  smoke->lifetime = 10;
  for (int i = 0; i < 12; ++i) RunFrame(0.1);
  EXPECT_EQ(smoke->Count(), 3 * 5);
}

TEST_F(ParticleTest, SpentBurstsCanPlayAgainAtOnce) {
  smoke->bursts = {{0, 5}, {0.25, 5}};
  smoke->lifetime = 10;
  RunFrame(0.1);
  smoke->Play();
  EXPECT_EQ(smoke->Count(), 5) << "the second burst is still due";
  for (int i = 0; i < 2; ++i) RunFrame(0.1);
  smoke->Play();
  EXPECT_EQ(smoke->Count(), 5 + 5 + 5);
}

TEST_F(ParticleTest, StopKeepsLivingParticlesAndAffectsChildSystems) {
  auto& below = SceneObject::Create("Sparks", &smoke->Object()).Add<ParticleSystem>();
  smoke->loops = below.loops = true;
  smoke->rate = below.rate = 100;
  RunFrame(0.1);
  smoke->Stop();
  const int living = below.Count();
  EXPECT_GT(living, 0);
  RunFrame(0.1);
  EXPECT_EQ(below.Count(), living);
  smoke->Clear();
  EXPECT_EQ(below.Count(), 0);
  smoke->Play();
  RunFrame(0.1);
  EXPECT_GT(below.Count(), 0);
}

TEST_F(ParticleTest, FastObjectLeavesATrailWithoutGaps) {
  smoke->rateOverDistance = 3;
  smoke->loops = true;
  smoke->Object().SetPosition({10, 0});
  RunFrame(0.02);
  EXPECT_EQ(smoke->Count(), 30);
  EXPECT_LT(smoke->Bounds().min.x, 1);
  EXPECT_GT(smoke->Bounds().max.x, 10);
}

TEST_F(ParticleTest, ASpriteShapeFollowsItsRendererAndEmitsNothingWithoutIt) {
  SceneObject& crate = SceneObject::Create("Crate");
  crate.SetPosition({50, 0});
  auto& renderer = crate.Add<SpriteRenderer>();
  renderer.sprite = Sprites::Set("particle test", std::make_shared<Texture>(48, 48));
  smoke->shape = EmissionShape::Sprite;
  smoke->shapeSprite = renderer;
  smoke->size = 0;
  smoke->Emit(50);
  EXPECT_EQ(smoke->Count(), 50);
  const Rect burning = smoke->Bounds();
  EXPECT_TRUE(renderer.Bounds().Contains(burning.min) && renderer.Bounds().Contains(burning.max));
  EXPECT_GT(burning.Size().x, 0.5);
  crate.DestroyNow();
  smoke->Emit(50);
  EXPECT_EQ(smoke->Count(), 50);
  smoke->EmitAt({0, 0}, 1, false);
  EXPECT_EQ(smoke->Count(), 51);
}

TEST_F(ParticleTest, SplintersComeToRestOnTheGround) {
  SceneObject::Create("Ground").Add<BoxCollider>().SetSize({40, 2});
  smoke->lifetime = 9;
  smoke->gravity = 30;
  smoke->bounce = 0.4;
  smoke->EmitAt({0, 6}, Vec2{3, -40});
  smoke->EmitAt({4, 0.9}, Vec2{1, -5});  // starts slightly inside the ground
  for (int i = 0; i < 180; ++i) RunFrame(1.0 / 60);
  constexpr double size = 1;
  EXPECT_NEAR(smoke->Bounds().min.y + size, 1, 0.05);
  EXPECT_NEAR(smoke->Bounds().max.y - size, 1, 0.2);
}

TEST_F(ParticleTest, HitsAreReportedOncePerFrame) {
  SceneObject& wall = SceneObject::Create("Wall");
  wall.SetPosition({5, 0});
  wall.Add<BoxCollider>();
  auto& scorched = wall.Add<Scorchable>();
  SceneObject& star = SceneObject::Create("Star");
  star.SetPosition({3, 0});
  star.Add<BoxCollider>().SetTrigger(true);
  auto& passed = star.Add<Scorchable>();
  smoke->reportsHits = true;
  for (int i = 0; i < 3; ++i) smoke->EmitAt({0, 0}, {100, 0});
  smoke->EmitAt({0, 0}, {-100, 0});
  for (int i = 0; i < 3; ++i) RunFrame(0.02);
  EXPECT_EQ(passed.hits, 1);
  EXPECT_EQ(scorched.hits, 1);
  EXPECT_EQ(scorched.hitBy, &smoke->Object());
  EXPECT_EQ(smoke->Count(), 1);
}

}  // namespace quill
