#include "game/app/intro_manager.h"

#include "engine/assets/scenes.h"
#include "game/base/open_scene.h"
#include "tests/game/game_test.h"

namespace quill {
namespace {

class IntroTest : public GameTest {
 protected:
  IntroTest() { ScenesLoader::CurrentScene = Scene::Intro; }
  ~IntroTest() override { ScenesLoader::CurrentScene = Scene::GDPRScene; }
};

TEST_F(IntroTest, StoryPausesWhileTheGameHasNoFocus) {
  Scenes::Load("Intro");
  Play(1);
  const SceneObject& picture = *World::FindObject("Picture 1");
  const double place = picture.Position().x;
  const auto look = [](bool here) {
    World::Broadcast(Hook::Focus, [here](Component& each) { each.OnFocus(here); });
  };
  look(false);
  Play(30);
  EXPECT_EQ(picture.Position().x, place);
  look(true);
  Play(1);
  EXPECT_NE(picture.Position().x, place);
}

}  // namespace
}  // namespace quill
