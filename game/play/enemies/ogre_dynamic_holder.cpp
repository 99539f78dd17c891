#include "game/play/enemies/ogre_dynamic_holder.h"

#include "game/play/enemies/enemy_controller.h"
#include "game/play/player/balance.h"

namespace quill {

COMPONENT(OgreDynamicHolder);

namespace {

constexpr Balance::Limits limits{
    .velocity = 10, .minLevel = 40, .maxLevel = 320};  // he stands firmer than others
constexpr double deathDelay = 0.1;

}  // namespace

void OgreDynamicHolder::OnStart() {
  rb = Get<Body>();
  enemy = GetInChildren<EnemyController>();
}

void OgreDynamicHolder::OnLateFrame() {
  if (hasDied || !rb || !enemy || !Balance::IsUpset(*rb, limits)) return;
  hasDied = true;
  Invoke(&OgreDynamicHolder::KillEnemy, deathDelay);
}

void OgreDynamicHolder::KillEnemy() {
  if (enemy) enemy->Die({}, {}, false, {});
}

}  // namespace quill
