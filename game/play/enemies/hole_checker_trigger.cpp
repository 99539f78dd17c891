#include "game/play/enemies/hole_checker_trigger.h"

#include <algorithm>
#include <cmath>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "game/base/coroutines_manager.h"
#include "game/base/tags.h"
#include "game/play/devices/traps/explosive_barrel.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/roles.h"

namespace quill {

COMPONENT(HoleCheckerTrigger);
COMPONENT(HoleCheckerGiant);

namespace {

// In degrees; 0 is level. A probe whose angle is between these limits is at a hole.
constexpr double minLevelLimit = 10, maxLevelLimit = 350;
constexpr double lastSteps = 0.3;  // seconds that the enemy keeps walking after the probe has found a hole
constexpr double topSpeed = 9;
constexpr double closeEnough = 0.005;

void Throw(EnemyController* enemy) {
  auto* thrower = enemy && !enemy->isDead ? enemy->Get<IGroundEnemy>() : nullptr;
  if (thrower) thrower->ThrowWeapon();
}

Routine ThrowWithDelay(Ref<EnemyController> enemy, double delay) {
  co_await Seconds(delay);
  Throw(enemy.Get());
}

}  // namespace

void HoleCheckerTrigger::Describe(Type<HoleCheckerTrigger>& type) {
  type.AddFields<&HoleCheckerTrigger::startWithSpears, &HoleCheckerTrigger::verticalAllowance,
                 &HoleCheckerTrigger::horizontalAllowance>();
}

void HoleCheckerTrigger::OnStart() {
  enemy = GetInParents<EnemyController>();
  rb = Get<Body>();
  initialY = Object().Position().y;
  if (!enemy) return;
  // The random distance keeps enemies from all stopping at the same place.
  ahead = (Object().Position().x - enemy->Object().Position().x) * Random::Range(1.0, 1.4);
  for (const ExplosiveBarrel* barrel : World::FindAll<ExplosiveBarrel>(true))  // also inactive ones
    if (auto* other = barrel->Get<Collider>()) Get<Collider>()->Ignore(*other);
}

// Keeps the probe at its distance from the enemy without pushing hard. Also looks ahead in every physics
// step: on a slow phone, a frame has several steps, in which the enemy would walk too far.
void HoleCheckerTrigger::OnPhysicsStep() {
  if (!enemy || !rb) return;
  if (StopIfBlocked()) return Object().SetActive(false);
  const double distance = enemy->Object().Position().x + ahead - Object().Position().x;
  if (std::abs(distance) < closeEnough) return;
  rb->SetVelocity({std::clamp(distance / Time::physicsStep, -topSpeed, topSpeed), rb->Velocity().y});
}

void HoleCheckerTrigger::OnFrame() {
  if (enemy) StopIfBlocked();
}

bool HoleCheckerTrigger::StopIfBlocked() {
  if (IsAtObstacle() || startWithSpears)
    ThrowWeapon();
  else if (IsAtHole())
    OnHoleReached();
  else
    return false;
  Object().Destroy();
  return true;
}

bool HoleCheckerTrigger::IsAtObstacle() const {
  const double distance = Object().Position().x - enemy->Object().Position().x;
  return distance * std::copysign(1, ahead) < horizontalAllowance;
}

bool HoleCheckerTrigger::IsAtHole() const {
  const double tilt = Object().Angle();
  return (tilt > minLevelLimit && tilt < maxLevelLimit) ||
         std::abs(Object().Position().y - initialY) > verticalAllowance;
}

bool HoleCheckerGiant::IsAtHole() const {
  return std::abs(Object().Position().y - initialY) > verticalAllowance;
}

void HoleCheckerTrigger::ThrowWeapon() { Throw(enemy.Get()); }

void HoleCheckerTrigger::OnHoleReached() {
  if (CoroutinesManager* host = CoroutinesManager::Instance()) host->Start(ThrowWithDelay(enemy, lastSteps));
}

void HoleCheckerTrigger::OnContact(const Contact& contact) {
  if (contact.other && contact.other->tag == Tags::Player1) Object().Destroy();
}

}  // namespace quill
