#include "game/play/enemies/guns/enemy_gun.h"

#include "game/play/enemies/enemy_controller.h"
#include "game/play/level/level_progression.h"
#include "tests/game/play/player/player_test.h"

namespace quill {

class GunsTest : public PlayerTest {};

TEST_F(GunsTest, WhoeverLosesHisGunIsBeaten) {
  Enter();
  Add<LevelProgression>().IsInitialized = true;
  double place = -10;
  for (const char* crew : {"Cannoneer", "PirateMortar", "ZombieCannoneer"}) {
    const auto& gunner =
        *Assets::Instantiate(std::string(crew), {.position = Vec2{place += 15, -10}})->Get<EnemyController>();
    Run(1);
    ASSERT_FALSE(gunner.isDead) << crew;
    World::Find<EnemyGun>()->Damage({});
    ASSERT_TRUE(gunner.isDead) << crew;
  }
}

}  // namespace quill
