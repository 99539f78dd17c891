#include "game/play/hits/killer_radius.h"

#include <algorithm>

#include "engine/physics/collider.h"

namespace quill {

COMPONENT(KillerRadius);

namespace {

constexpr double timeAlive = 0.1;  // seconds

}  // namespace

void KillerRadius::Setup(double radius, const DamageArgs& newHit) {
  Get<CircleCollider>()->SetRadius(radius);
  hit = newHit;
  hit.Reach = radius;
}

void KillerRadius::OnEnable() { Object().Destroy(timeAlive); }

void KillerRadius::OnTrigger(const Trigger& trigger) {
  auto* target = trigger.other ? trigger.other->GetInParents<IDamageable>() : nullptr;
  if (!target || std::ranges::find(struck, target) != struck.end()) return;
  struck.push_back(target);
  hit.Point = trigger.other->Position();
  hit.From = Object().Position();
  Strike(*target, hit);
}

}  // namespace quill
