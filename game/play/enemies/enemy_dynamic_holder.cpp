#include "game/play/enemies/enemy_dynamic_holder.h"

#include <cmath>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/time/clock.h"
#include "game/base/tags.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/roles.h"

namespace quill {

COMPONENT(EnemyDynamicHolder);

namespace {

constexpr double restSpeed = 0.1;
constexpr double deathDelay = 0.1;
constexpr double crushingLoad = 8;       // mass that crushes an enemy below it; a beam weighs 12
constexpr double longestLoadTime = 0.2;  // seconds that an enemy withstands a crushing load

bool IsFootholdForJump(const Contact& contact) {
  return contact.other && contact.other->tag.IsOneOf({Tags::Wood, Tags::Stone, Tags::Glass});
}

}  // namespace

void EnemyDynamicHolder::Describe(Type<EnemyDynamicHolder>& type) {
  type.AddFields<&EnemyDynamicHolder::isEnclosed, &EnemyDynamicHolder::velocityLimit>();
}

void EnemyDynamicHolder::OnStart() {
  rb = Get<Body>();
  enemy = GetInChildren<EnemyController>();
  platformEnemy = GetInChildren<IPlatformEnemy>();
}

void EnemyDynamicHolder::OnFrame() {
  if (!rb || !enemy || !platformEnemy || enemy->isDead) return;
  if (!hasDied) {
    const double tilt = Object().Angle();
    if (Balance::HasToppled(*rb, {.velocity = velocityLimit}) && !lostFooting)
      LoseBalance();
    else if (tilt > 2 * Balance::defaultLimits.toppledFrom &&
             tilt < Balance::defaultLimits.toppledTo - Balance::defaultLimits.toppledFrom && !isJumping)
      Die();
  }
  overloadedFor = rb->Load() > crushingLoad ? overloadedFor + Time::Delta() : 0;
  if (overloadedFor > longestLoadTime) Die();
  if (lostFooting || isJumping) DieWhenFallEnds();  // under a low roof, a jump ends without a fall
  if (isJumping && jumpCountdown > 0) jumpCountdown -= Time::Delta();
}

void EnemyDynamicHolder::LoseBalance() {
  isJumping = canJump && !isEnclosed && Random::Value() < 0.5;
  if (isJumping)
    platformEnemy->Jump();
  else
    platformEnemy->LooseFooting();
  lostFooting = true;
}

void EnemyDynamicHolder::DieWhenFallEnds() {
  const double speed = std::abs(rb->Velocity().y);
  if (speed >= 2 * velocityLimit && !isFalling) {
    platformEnemy->FreeFall();
    isFalling = true;
  }
  const bool isInFreeFall = isFalling && !isJumping;
  const bool isAtRest = !isFalling && !isJumping && speed < restSpeed;
  const bool hasLeapt = isJumping && jumpCountdown < 0;
  // A falling enemy gets faster until it lands.
  if (speed >= maxYVelocity) {
    maxYVelocity = speed;
  } else if (isInFreeFall || isAtRest || hasLeapt) {
    Die();
    lostFooting = isFalling = false;
  }
}

void EnemyDynamicHolder::OnContact(const Contact&) {
  if (!isJumping || isRotationFrozen || !rb) return;
  rb->FreezeRotation(true);
  isRotationFrozen = true;
}

void EnemyDynamicHolder::OnContactStay(const Contact& contact) {
  if (IsFootholdForJump(contact)) canJump = true;
}

void EnemyDynamicHolder::OnContactExit(const Contact& contact) {
  if (IsFootholdForJump(contact)) canJump = false;
}

void EnemyDynamicHolder::Die() {
  if (hasDied) return;
  hasDied = true;
  Invoke(&EnemyDynamicHolder::KillEnemy, deathDelay);
}

void EnemyDynamicHolder::KillEnemy() {
  if (enemy) enemy->Die({});
}

}  // namespace quill
