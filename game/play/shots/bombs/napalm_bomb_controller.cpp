#include "game/play/shots/bombs/napalm_bomb_controller.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"

namespace quill {

COMPONENT(NapalmBombController);

void NapalmBombController::Describe(Type<NapalmBombController>& type) {
  type.InheritFrom<Projectile>();
  type.AddFields<&NapalmBombController::fireDrops>();
}

void NapalmBombController::OnEnable() {
  constexpr double soonest = 0.2, latest = 0.6;  // seconds
  Invoke(&NapalmBombController::Open, Random::Range(soonest, latest));
}

void NapalmBombController::Open() {
  fireDrops.Launch(Object().Position(), {}, {});
  End();
}

}  // namespace quill
