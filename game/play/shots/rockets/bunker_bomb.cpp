#include "game/play/shots/rockets/bunker_bomb.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/terrain/destructible_sprite.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/level/level_progression.h"
#include "game/play/structures/barricade.h"
#include "game/play/structures/explodable.h"

namespace quill {

COMPONENT(BunkerBomb);

namespace {

constexpr double mouth = 1;  // radius of a hole

}  // namespace

void BunkerBomb::Describe(Type<BunkerBomb>& type) {
  type.InheritFrom<DiggingRocketController>();
  type.AddFields<&BunkerBomb::woodDurability, &BunkerBomb::stoneDurability, &BunkerBomb::metalDurability,
                 &BunkerBomb::whistle>();
}

int BunkerBomb::DurabilityCostOf(const SceneObject& structure) const {
  if (structure.tag == Tags::Wood) return woodDurability;
  if (structure.tag == Tags::Stone) return stoneDurability;
  return structure.tag == Tags::Metal ? metalDurability : 0;
}

void BunkerBomb::OnFrame() {
  // The bomb explodes this far above the view's lower edge, so that the crater is visible and enemies above
  // it fall in.
  constexpr double edge = 3;
  const LevelProgression* level = LevelProgression::Instance();
  const Stage* stage = level ? level->GetCurrentStage() : nullptr;
  if (stage && IsDigging() && Object().Position().y < edge - stage->cameraSize) return Explode(nullptr);
  DiggingRocketController::OnFrame();
}

void BunkerBomb::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !CountsAsTarget(*trigger.other)) return;
  if (whistle) whistle->SetActive(false);
  const int cost = DurabilityCostOf(*trigger.other);
  if (cost == 0) return DiggingRocketController::OnTrigger(trigger);
  if (diggingDurability < 0) return Explode(trigger.otherCollider.Get());
  diggingDurability -= cost;
  if (trigger.otherCollider) Bite(*trigger.otherCollider);
  if (auto* anim = GetInChildren<Animator>()) anim->SetTrigger("digOnce");
}

// Cuts a hole through girders and pieces of structures. Anything else, such as a machine's housing, takes a
// normal hit.
void BunkerBomb::Bite(const Collider& structure) const {
  constexpr double halfGirder = 0.5;
  const SceneObject& object = structure.Object();
  const Vec2 at = Object().Position();
  auto* piece = object.Get<Explodable>();
  if (object.Get<DestructibleSprite>())
    CutHole(structure.ClosestPoint(at) + rb->Velocity().Normalized() * halfGirder, Layer::Default);
  else if (piece && object.Get<Barricade>())
    piece->Dig(at, mouth);
  else
    Strike(object, {.BossDamage = 0,
                    .BalkDamage = DamageArgs::damageThatBreaksAll,
                    .Point = at,
                    .From = at,
                    .HoleRadius = mouth});
}

}  // namespace quill
