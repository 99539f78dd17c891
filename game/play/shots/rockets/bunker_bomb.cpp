#include "game/play/shots/rockets/bunker_bomb.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "game/base/tags.h"
#include "game/play/structures/explodable.h"

namespace quill {

COMPONENT(BunkerBomb);

namespace {

constexpr double mouth = 1;  // radius of a bite

}  // namespace

void BunkerBomb::Describe(Type<BunkerBomb>& type) {
  type.Inherit<DiggingRocketController>();
  type.Fields<&BunkerBomb::woodDurability, &BunkerBomb::stoneDurability, &BunkerBomb::metalDurability,
              &BunkerBomb::whistle>();
}

int BunkerBomb::CostOf(const SceneObject& structure) const {
  if (structure.tag == Tags::Wood) return woodDurability;
  if (structure.tag == Tags::Stone) return stoneDurability;
  return structure.tag == Tags::Metal ? metalDurability : 0;
}

void BunkerBomb::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || IsDigging()) return;
  if (whistle && CountsAsTarget(*trigger.other)) whistle->SetActive(false);
  const int cost = CostOf(*trigger.other);
  if (cost == 0) return DiggingRocketController::OnTrigger(trigger);
  if (diggingDurability < 0) return Explode(trigger.otherCollider.Get());
  diggingDurability -= cost;
  const Vec2 at = Object().Position();
  if (auto* piece = trigger.other->Get<Explodable>())
    piece->Dig(at, mouth);
  else
    Strike(
        *trigger.other,
        {.BossDamage = 0, .BalkDamage = DamageArgs::breaksAll, .Point = at, .From = at, .HoleRadius = mouth});
  if (auto* anim = GetInChildren<Animator>()) anim->SetTrigger("digOnce");
}

}  // namespace quill
