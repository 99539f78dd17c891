#include "game/play/enemies/vehicles/siege_hammer.h"

#include "game/play/enemies/vehicles/siege_tower.h"

namespace quill {

COMPONENT(SiegeHammer);

void SiegeHammer::Meet(const Trigger& trigger) {
  auto* tower = GetInParents<SiegeTower>();
  if (!tower || !trigger.other || trigger.other->IsBelow(tower->Object())) return;
  constexpr double bite = 5;
  const std::string& tag = trigger.other->tag;
  if (tag == "Player1" && tower->CanKillPlayer())
    Strike(*trigger.other, {.PlayerDamage = DamageArgs::breaksAll, .Point = Object().Position()});
  else if (tag == "Wood" || tag == "Stone")
    Strike(*trigger.other, {.BossDamage = 0,
                            .BalkDamage = DamageArgs::breaksAll,
                            .Point = trigger.other->Position(),
                            .HoleRadius = bite});
  else if (tag == "EnergyShield")
    tower->StopHammer();
}

}  // namespace quill
