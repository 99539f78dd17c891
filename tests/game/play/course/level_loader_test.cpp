#include "game/play/course/level_loader.h"

#include "engine/physics/body.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/shots/projectile.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

using LevelLoaderTest = PlayerTest;

TEST_F(LevelLoaderTest, InvalidRemoteValuesDoNotPreventShooting) {
  Enter();
  SceneObject& object = SceneObject::Create("Loader");
  object.SetActive(false);  // an active loader would load a level
  auto& loader = object.Add<LevelLoader>();
  for (const RemoteAimingData& sent : {RemoteAimingData{500, 10, 1e9f, 1'000'000, true}, {}, {.Max = 40}}) {
    RemoteData::Aiming = sent;
    loader.LoadAimData();
    RemoteData::Aiming.reset();
    EXPECT_LT(holder->trajectory->Object().GetAllInChildren<SpriteRenderer>(true).size(), 200u);
    const int ammo = Player().loadout->Ammo[0];
    Shoot({12, 0});
    EXPECT_EQ(Player().loadout->Ammo[0], ammo - 1);
    EXPECT_GT(World::Find<Projectile>()->Get<Body>()->Speed(), 5);
    Run(2);
  }
}

}  // namespace quill
