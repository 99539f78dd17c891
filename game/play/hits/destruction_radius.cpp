#include "game/play/hits/destruction_radius.h"

#include "engine/physics/collider.h"

namespace quill {

COMPONENT(DestructionRadius);

namespace {

constexpr double timeAlive = 0.1;  // seconds until it disappears if it touches nothing
constexpr int balkDamage = 300;    // to metal and machines

}  // namespace

void DestructionRadius::Setup(const Destruction& newDestruction) {
  destruction = newDestruction;
  Object().SetLocalScale({destruction.Radius, destruction.Radius});
}

void DestructionRadius::OnEnable() { Object().Destroy(timeAlive); }

void DestructionRadius::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !trigger.otherCollider) return;
  const Vec2 center = Object().Position();
  Strike(*trigger.other, {.BossDamage = 0,
                          .BalkDamage = balkDamage,
                          .Point = trigger.otherCollider->ClosestPoint(center),
                          .From = center,
                          .Blast = destruction});
  Object().Destroy();
}

}  // namespace quill
