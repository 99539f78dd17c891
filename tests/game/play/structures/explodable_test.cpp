#include "game/play/structures/explodable.h"
#include "game/play/level/level_events.h"

#include "engine/data/random.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/texture.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/structures/fragment.h"
#include "game/play/structures/remains.h"
#include "tests/game/game_test.h"

namespace quill {

class ExplodableTest : public GameTest {
 protected:
  ExplodableTest() { Random::Seed(3); }
  ~ExplodableTest() override {
    World::Reset();
    Physics::Reset();
  }

  Explodable& Beam(Tag tag = Tags::Wood) {
    SceneObject& object = SceneObject::Create("Beam");
    object.tag = tag;
    object.SetPosition({20, 5});
    object.Add<SpriteRenderer>().sprite = Sprites::Set("test/beam", std::make_shared<Texture>(576, 48));
    object.Add<Body>().SetMass(12);
    object.Add<BoxCollider>().SetSize({12, 1});
    auto& explodable = object.Add<Explodable>();
    explodable.extraPoints = 12;
    return explodable;
  }

  static std::vector<SceneObject*> Named(std::string_view name) {
    std::vector<SceneObject*> found;
    for (SceneObject* root : World::Roots())
      if (root->name == name) found.push_back(root);
    return found;
  }
};

TEST_F(ExplodableTest, HoleThroughAPlankLeavesTwoStructures) {
  Explodable& beam = Beam();
  int heard = 0;
  beam.exploded.Add(&beam, [&](SceneObject&) { ++heard; });
  beam.ExplodeAtPosition({20, 5}, 1.5, false, ScorchType::Fire);
  beam.Explode(false, ScorchType::Fire, false, false);
  beam.Dig({20, 5}, 9);
  EXPECT_EQ(heard, 1);

  const auto groups = Named("Remains");
  ASSERT_EQ(groups.size(), 2u);
  for (const SceneObject* group : groups) {
    EXPECT_EQ(group->tag, Tags::Wood);
    EXPECT_EQ(group->Get<Body>()->Mass(), 12);
    for (const SceneObject* piece : group->Children()) {
      EXPECT_FALSE(piece->Get<Fragment>()->Touches({20, 5}, 1.5));
      EXPECT_EQ(piece->Get<PolygonCollider>()->AttachedBody(), group->Get<Body>());
    }
  }
  EXPECT_GT(Named("Beam piece").size(), 1u);
}

TEST_F(ExplodableTest, RemainsAndLoosePiecesAreSolid) {
  SceneObject& floor = SceneObject::Create("Floor");
  floor.Add<BoxCollider>().SetSize({60, 1});
  Beam().ExplodeAtPosition({15, 5}, 0.5, false, ScorchType::Fire);
  const auto groups = Named("Remains");
  ASSERT_FALSE(groups.empty());
  SceneObject& group = *groups[0];
  EXPECT_LT(group.Get<PolygonCollider>()->Outlines().size(), group.Children().size());
  SceneObject& piece = *group.Child(0);
  piece.SetParent(nullptr);
  piece.Add<Body>();
  Play(2.5);
  EXPECT_NEAR(piece.Get<Body>()->WorldMassCenter().y, 0.9, 0.5);
  EXPECT_NEAR(group.Get<Body>()->WorldMassCenter().y, 1.2, 0.7);
}

TEST_F(ExplodableTest, PiecesDissolveAfterSecondsAndAreRemovedWithTheStage) {
  Beam().Explode(false, ScorchType::Fire, true, true);
  const auto pieces = Named("Beam piece");
  ASSERT_GT(pieces.size(), 4u);
  double area = 0;
  for (const SceneObject* piece : pieces) {
    EXPECT_EQ(piece->Layer(), Layer::looseFragment);
    area += piece->Get<Fragment>()->Area();
  }
  EXPECT_NEAR(area, 12, 0.1);
  Play(1.9);
  EXPECT_TRUE(pieces[0]->ActiveSelf());
  Play(4);
  for (const SceneObject* piece : pieces) EXPECT_FALSE(piece->ActiveSelf());
  LevelEvents::stageChanged.Raise();
  Play(1.0 / 60);
  EXPECT_GT(Named("Beam piece").size(), 1u) << "the pieces must not all be removed in the same frame";
  Play(1);
  EXPECT_TRUE(Named("Beam piece").empty());
}

TEST_F(ExplodableTest, RubbleDoesNotSupportObjects) {
  SceneObject& floor = SceneObject::Create("Floor");
  floor.SetPosition({20, 4});
  floor.Add<BoxCollider>().SetSize({60, 1});
  SceneObject& load = SceneObject::Create("Load");
  load.Add<Remains>();  // makes it a part of the level; rubble doesn't crumble under other objects
  load.SetPosition({20, 6.01});
  load.Add<BoxCollider>().SetSize({12, 1});
  load.Add<Body>();
  Beam().Explode(false, ScorchType::Fire, false, false);
  Play(0.2);
  EXPECT_GT(load.Position().y, 5.8);
  Play(1);
  EXPECT_LT(load.Position().y, 5.2) << "the load must fall long before the rubble disappears by itself";
}

TEST_F(ExplodableTest, PiecesRemovedByDiggingDisappearImmediately) {
  Beam().Dig({14, 5}, 1);
  for (const SceneObject* piece : Named("Beam piece")) EXPECT_FALSE(piece->ActiveInHierarchy());
  EXPECT_EQ(Named("Remains").size(), 1u);
}

TEST_F(ExplodableTest, DissolvingFragmentLosesItsColliderFirst) {
  SceneObject& object = SceneObject::Create("Wheel");
  object.Add<SpriteRenderer>();
  auto& collider = object.Add<CircleCollider>();
  const Ref<SceneObject> wheel = object;
  Explodable::DissolveParticleWithShader(object, 1, 1, 2, true);
  Play(1.2);
  EXPECT_TRUE(collider.Enabled());
  Play(1.6);
  ASSERT_TRUE(wheel);
  EXPECT_FALSE(collider.Enabled());
  Play(0.4);
  EXPECT_FALSE(wheel);
}

}  // namespace quill
