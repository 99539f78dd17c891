#include "game/play/enemies/fliers/bat_minion.h"

#include "engine/anim/animator.h"

namespace quill {

COMPONENT(BatMinion);

void BatMinion::Describe(Type<BatMinion>& type) {
  type.InheritFrom<FlyingEye>();
  type.AddClipMethods<&BatMinion::DisableAnimator>();
}

void BatMinion::FallOrVanish() { anim->Play("Base Layer.DEATH"); }

}  // namespace quill
