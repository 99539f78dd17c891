#include "game/play/enemies/roles.h"

#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"

namespace quill {

namespace {

bool HasHearts() {
  const LevelProgression* level = LevelProgression::Instance();
  return level && level->IsBossStage();
}

}  // namespace

void IBossEnemy::ShowHearts(int health) {
  if (HasHearts()) LevelEvents::bossWoke.Raise(health);
}
void IBossEnemy::LoseHeart() {
  if (HasHearts()) LevelEvents::bossHurt.Raise(1);
}
void IBossEnemy::LoseAllHearts() {
  if (HasHearts()) LevelEvents::bossDied.Raise();
}

}  // namespace quill
