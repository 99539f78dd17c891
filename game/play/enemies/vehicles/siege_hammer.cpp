#include "game/play/enemies/vehicles/siege_hammer.h"

#include "game/base/tags.h"
#include "game/play/enemies/vehicles/siege_tower.h"

namespace quill {

COMPONENT(SiegeHammer);

void SiegeHammer::HitObject(const Trigger& trigger) {
  auto* tower = GetInParents<SiegeTower>();
  if (!tower || !trigger.other || trigger.other->IsSelfOrDescendantOf(tower->Object())) return;
  constexpr double bite = 5;
  const Tag tag = trigger.other->tag;
  if (tag == Tags::Player1 && tower->CanKillPlayer())
    Strike(
        *trigger.other,
        {.PlayerDamage = DamageArgs::damageThatBreaksAll, .Attacker = tower, .Point = Object().Position()});
  else if (tag == Tags::Wood || tag == Tags::Stone)
    Strike(*trigger.other, {.BossDamage = 0,
                            .BalkDamage = DamageArgs::damageThatBreaksAll,
                            .Point = trigger.other->Position(),
                            .HoleRadius = bite});
  else if (tag == Tags::EnergyShield)
    tower->StopHammer();
}

}  // namespace quill
