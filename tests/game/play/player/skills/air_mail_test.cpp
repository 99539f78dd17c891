#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "game/base/tags.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/skills/skill_plane.h"
#include "game/play/structures/sleep_rigidbody2d.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

using AirMailTest = PlayerTest;

// The crew gets off, and nothing of the plane stays.
TEST_F(AirMailTest, CrashesIntoMountains) {
  Enter();
  SceneObject& mountain = SceneObject::Create("Mountain");
  mountain.tag = Tags::Ground;
  mountain.SetLayer(Layer::Ground);
  mountain.Add<BoxCollider>().SetSize({8, 200});
  for (const TemplateName& plane :
       {"BombarderPlane"_template, "BunkerBombPlane"_template, "NapalmPlane"_template}) {
    const std::size_t before = World::FindAll<SpriteRenderer>().size();
    auto& skill = *Assets::Instantiate(plane)->Get<SkillPlane>();
    RunFrame(frame);
    skill.PointAt({});
    skill.Release();
    Run(1.9);
    const auto& roots = World::Roots();
    EXPECT_TRUE(std::ranges::any_of(roots, [](SceneObject* each) {
      const Animator* pigeon = each->Get<Animator>();
      return pigeon && pigeon->IsIn("Flee");
    })) << plane;
    Run(15);
    EXPECT_EQ(World::FindAll<SpriteRenderer>().size(), before) << plane;
  }
}

TEST_F(AirMailTest, NothingFallsAsleepOnWhatIsAboutToBurn) {
  Enter();
  auto& level = Add<LevelProgression>();
  level._stages.resize(1);
  level._stages[0].stageParent = SceneObject::Create("Stage 1");
  SceneObject& crate =
      *Assets::Instantiate("WoodCrate"_template, {.parent = level._stages[0].stageParent.Get()});
  const auto& sleeps = crate.Add<SleepRigidbody2D>();
  for (const auto& [plane, isFire] :
       {std::pair{"BombarderPlane"_template, false}, {"NapalmPlane"_template, true}}) {
    auto& skill = *Assets::Instantiate(plane)->Get<SkillPlane>();
    RunFrame(frame);
    skill.PointAt({});
    skill.Release();
    RunFrame(frame);
    EXPECT_EQ(sleeps.Enabled(), !isFire) << plane;
  }
}

}  // namespace quill
