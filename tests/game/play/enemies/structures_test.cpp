// Checks the structures of the first levels after explosions.
#include "engine/assets/scenes.h"
#include "engine/physics/body.h"
#include "game/base/coroutines_manager.h"
#include "game/play/devices/traps/explosive_barrel.h"
#include "game/play/enemies/enemy_dynamic_holder.h"
#include "game/play/level/level_progression.h"
#include "game/play/structures/barricade.h"
#include "game/play/structures/fragment.h"
#include "game/profile/progress/played_level.h"
#include "game/ui/sound/sound_manager.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class StructuresTest : public PlayerTest, public testing::WithParamInterface<int> {
 protected:
  void OpenLevel() {
    PlayedLevel::Begin({.number = GetParam()});
    Add<SoundManager>().Init();
    Add<CoroutinesManager>();
    for (SceneObject* manager : World::Roots()) World::KeepAcrossScenes(*manager);
    Scenes::Load("Level");
    Run(0.2);
    level = LevelProgression::Instance();
    ASSERT_TRUE(level && level->IsInitialized);
  }

  static std::vector<Ref<Body>> Pieces() {
    std::vector<Ref<Body>> pieces;
    for (Body* body : World::FindAll<Body>())
      if (body->Get<Barricade>() || body->Get<Fragment>() || body->Get<ExplosiveBarrel>())
        pieces.push_back(body);
    return pieces;
  }

  LevelProgression* level = nullptr;
};

TEST_P(StructuresTest, WreckageComesToRest) {
  OpenLevel();
  for (EnemyDynamicHolder* enemy : World::FindAll<EnemyDynamicHolder>()) enemy->Object().Destroy();
  const std::vector<Ref<Body>> whole = Pieces();
  if (whole.empty()) return;
  Explosion blast;
  blast.groundStamp = StampShape("ground/season-1/stamp");
  for (const std::size_t each : {std::size_t{0}, whole.size() / 2})
    if (whole[each]) {
      blast.Burst(whole[each]->WorldMassCenter());
      Run(3);
    }
  Run(9);
  for (const Ref<Body>& piece : Pieces()) {
    const Vec2 place = piece->WorldMassCenter();
    EXPECT_LT(piece->Speed(), 0.3) << piece->Object().name << " at " << place.x << ", " << place.y;
    EXPECT_GT(place.y, -27);
  }
}

INSTANTIATE_TEST_SUITE_P(Levels, StructuresTest, testing::Range(1, 11));

}  // namespace quill
