#include "game/play/enemies/roles.h"

#include "game/play/display/boss_health_ui.h"
#include "game/play/level/level_progression.h"

namespace quill {

namespace {

BossHealthUI* Hearts() {
  const LevelProgression* level = LevelProgression::Instance();
  return level && level->IsBossStage() ? BossHealthUI::Instance() : nullptr;
}

}  // namespace

void IBossEnemy::ShowHearts(int health) {
  if (BossHealthUI* hearts = Hearts()) hearts->Setup(health);
}
void IBossEnemy::LoseHeart() {
  if (BossHealthUI* hearts = Hearts()) hearts->ReduceHp(1);
}
void IBossEnemy::LoseAllHearts() {
  if (BossHealthUI* hearts = Hearts()) hearts->KillBoss();
}

}  // namespace quill
