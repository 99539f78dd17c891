#include "game/devtools/explode_on_click.h"

#include "tests/game/play/player/player_test.h"

namespace quill {

using ExplodeOnClickTest = PlayerTest;

TEST_F(ExplodeOnClickTest, OnlyTheClickedObjectBreaks) {
  Enter();
  const Ref<SceneObject> clicked = Assets::Instantiate("WoodCrate"_template, {.position = Vec2{10, -8.5}});
  const Ref<SceneObject> other = Assets::Instantiate("WoodCrate"_template, {.position = Vec2{-10, -8.5}});
  for (SceneObject* each : {clicked.Get(), other.Get()}) each->Add<ExplodeOnClick>();
  Press({10, -8});
  Run(0.1);
  EXPECT_FALSE(clicked);
  EXPECT_TRUE(other);
}

}  // namespace quill
