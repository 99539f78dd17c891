#include "game/play/enemies/fliers/parrot.h"

#include "engine/anim/animator.h"
#include "game/play/enemies/lob_aim.h"

namespace quill {

COMPONENT(Parrot);

void Parrot::Attack() {
  const Vec2 at = Object().Position();
  anim->SetTrigger("Attack");
  Swoop(at + LobAim::OffsetToPlayer(at));
}

}  // namespace quill
