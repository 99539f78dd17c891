#include "game/play/devices/traps/striking_trap.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "game/base/tags.h"

namespace quill {

void StrikingTrap::Describe(Type<StrikingTrap>& type) {
  type.InheritFrom<PoweredDevice>();
  type.AddFields<&StrikingTrap::playerDamage, &StrikingTrap::crushingTime, &StrikingTrap::recoveringTime>();
}

bool StrikingTrap::IsCharacter(const SceneObject& touched) {
  return touched.tag == Tags::Enemy || touched.tag == Tags::Player1;
}

void StrikingTrap::Hurt(const SceneObject& victim, Vec2 from) {
  auto* target = victim.GetInParents<IDamageable>();
  if (!target || std::ranges::find(victims, target) != victims.end()) return;
  victims.push_back(target);
  Strike(*target, {.PlayerDamage = playerDamage, .Point = victim.Position(), .From = from});
}

void StrikingTrap::Crush(const SceneObject& thing) {
  constexpr double bite = 0.2;
  Strike(thing, {.BossDamage = 0,
                 .BalkDamage = DamageArgs::damageThatBreaksAll,
                 .Point = thing.Position(),
                 .HoleRadius = bite,
                 .CustomData = Tags::Trap});
}

}  // namespace quill
