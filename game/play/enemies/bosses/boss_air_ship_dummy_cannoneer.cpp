#include "game/play/enemies/bosses/boss_air_ship_dummy_cannoneer.h"

#include "engine/anim/animator.h"

namespace quill {

COMPONENT(BossAirShipDummyCannoneer);

bool BossAirShipDummyCannoneer::IsAtGun() const { return !isDead && anim->IsInState("Idle"); }

}  // namespace quill
