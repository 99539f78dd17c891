#include "game/play/enemies/bosses/boss_giant_copter.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "game/base/layer.h"
#include "game/play/enemies/fliers/winged_enemy.h"
#include "game/play/enemies/weak_spot.h"
#include "game/play/enemies/wounds.h"
#include "game/play/structures/wreck.h"

namespace quill {

COMPONENT(BossGiantCopter);

void BossGiantCopter::Propeller::Describe(Type<Propeller>& type) {
  type.AddFields<&Propeller::whole, &Propeller::broken>();
}

void BossGiantCopter::Describe(Type<BossGiantCopter>& type) {
  type.InheritFrom<RangedBoss>();
  type.AddFields<&BossGiantCopter::propellers, &BossGiantCopter::brokenWindows,
                 &BossGiantCopter::spawnCooldown, &BossGiantCopter::spawnEnemy, &BossGiantCopter::maxDrones,
                 &BossGiantCopter::spawnPoint, &BossGiantCopter::dronesPositions,
                 &BossGiantCopter::flyAreaSpread>();
}

Routine BossGiantCopter::BossLogic() {
  constexpr double arrival = 2.4;
  anim->SetTrigger("Appear");
  co_await Seconds(arrival);
  StartWhileAlive(SendDrones());
  while (true) {
    co_await Seconds(RandomShotCooldown());
    anim->SetTrigger("Attack");
  }
}

// --- Drones

Routine BossGiantCopter::SendDrones() {
  constexpr double opening = 0.5;
  while (true) {
    while (HasMaximumOfDrones()) co_await NextFrame();
    co_await Seconds(spawnCooldown);
    anim->SetTrigger("Open");
    PlaySound("GiantHelicopterDoorsOpen"_sound);
    co_await Seconds(opening);
    anim->SetTrigger("Close");
    SendDrone();
  }
}

bool BossGiantCopter::HasMaximumOfDrones() const {
  return std::ranges::count_if(drones, [](const auto& each) { return each && !each->isDead; }) >= maxDrones;
}

// Drones are children of the helicopter, so its rockets pass through them.
void BossGiantCopter::SendDrone() {
  const TemplateName kind = RandomValue(spawnEnemy);
  SceneObject& made = *Assets::Instantiate(kind, {.position = spawnPoint->Position(), .parent = &Object()});
  SceneObject& area = *made.Find("FlyArea");
  area.SetPosition(dronesPositions->Position() + Random::PointInUnitCircle() * flyAreaSpread);
  WingedEnemy& drone = *drones.emplace_back(made.Get<WingedEnemy>());
  drone.ForceAlert();
  drone.FlyFreely(*area.Get<PolygonCollider>());
}

// --- Wounds

HitResult BossGiantCopter::DamageEnemy(const DamageArgs& hit) {
  const auto isStruck = [&hit](const Propeller& each) { return ReachesSpot(*each.whole, hit); };
  const bool counts =
      propellers.empty() || hit.AlwaysHitsWeakSpot() || std::ranges::any_of(propellers, isStruck);
  return counts ? RangedBoss::DamageEnemy(hit) : HitResult::Stopped;
}

void BossGiantCopter::Hurt(const DamageArgs& hit) {
  constexpr int windowsHold[] = {3, 1};  // health at which each window breaks
  RangedBoss::Hurt(hit);
  anim->SetTrigger("Damage");
  BreakNearestPropeller(hit.From);
  for (std::size_t i = 0; i < std::size(windowsHold); ++i)
    if (wounds->Health() <= windowsHold[i]) brokenWindows.at(i)->SetActive(true);
}

void BossGiantCopter::BreakNearestPropeller(Vec2 place) {
  const auto distance = [place](const Propeller& each) {
    return Distance(each.whole->ClosestPoint(place), place);
  };
  const auto nearest = std::ranges::min_element(propellers, {}, distance);
  if (nearest == propellers.end()) return;
  Break(*nearest);
  propellers.erase(nearest);
}

// The propeller comes off and keeps spinning as it falls.
void BossGiantCopter::Break(Propeller propeller) {
  constexpr Vec2 push{0, 16};
  constexpr double spin = 300;  // degrees per second
  SceneObject& whole = propeller.whole->Object();
  propeller.broken->SetActive(true);
  whole.SetLayer(Layer::deadBody);
  Wreck{.push = push, .spin = Random::Range(-spin, spin)}.Release(whole);
}

// The drones die with the helicopter.
void BossGiantCopter::Collapse() {
  for (const Ref<WingedEnemy>& each : drones)
    if (each) each->Die({});
  for (const Propeller& each : propellers) Break(each);
  propellers.clear();
  anim->SetTrigger("Damage");
  RangedBoss::Collapse();
}

}  // namespace quill
