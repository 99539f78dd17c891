#include "game/play/course/level_loader.h"

#include "engine/render/sprite_renderer.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

using LevelLoaderTest = PlayerTest;

TEST_F(LevelLoaderTest, InvalidRemoteValuesDoNotPreventShooting) {
  Enter();
  SceneObject& object = SceneObject::Create("Loader");
  object.SetActive(false);  // else it would load a level
  RemoteData::Aiming = {500, 10, 1e9f, 1'000'000, true};
  object.Add<LevelLoader>().LoadAimData();
  RemoteData::Aiming.reset();
  EXPECT_LT(holder->trajectory->Object().GetAllInChildren<SpriteRenderer>(true).size(), 200u);
  const int ammo = Player().loadout->Ammo[0];
  Shoot({12, 0});
  EXPECT_EQ(Player().loadout->Ammo[0], ammo - 1);
}

}  // namespace quill
