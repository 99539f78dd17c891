#include "game/enemies/ogre_dynamic_holder.h"

#include <cmath>

#include "engine/physics/body.h"
#include "game/enemies/enemy_controller.h"

namespace quill {

COMPONENT(OgreDynamicHolder);

namespace {

constexpr double velocityLimit = 10;                       // up or down
constexpr double minLevelLimit = 40, maxLevelLimit = 320;  // degrees between which he tips over
constexpr double deathDelay = 0.1;

}  // namespace

void OgreDynamicHolder::OnStart() {
  rb = Get<Body>();
  enemy = GetInChildren<EnemyController>();
}

void OgreDynamicHolder::OnLateFrame() {
  if (hasDied || !rb || !enemy) return;
  const double tilt = Object().Angle();
  if (std::abs(rb->Velocity().y) <= velocityLimit && (tilt <= minLevelLimit || tilt >= maxLevelLimit)) return;
  hasDied = true;
  Invoke(&OgreDynamicHolder::KillEnemy, deathDelay);
}

void OgreDynamicHolder::KillEnemy() {
  if (enemy) enemy->Die({}, {}, false, {});
}

}  // namespace quill
