#include "game/play/player/skills/mends_ground.h"

#include "engine/object/fields.h"
#include "engine/terrain/terrain.h"
#include "game/base/layer.h"

namespace quill {

COMPONENT(MendsGround);

void MendsGround::Describe(Type<MendsGround>& type) {
  type.AddFields<&MendsGround::groundStamp, &MendsGround::reach>();
}

void MendsGround::OnBlast(Vec2 center, double radius) {
  constexpr double pause = 0.04;  // seconds; the crater appears after the blast
  if (Distance(center, Object().Position()) < reach + radius && !IsInvokePending(&MendsGround::Mend))
    Invoke(&MendsGround::Mend, pause);
}

void MendsGround::Mend() {
  constexpr double solid = 0.6;  // filled share of the stamp's size
  const double size = 2.2 * reach / solid;
  Terrain::ApplyStamp(groundStamp, Object().Position(), {size, size}, 0, StampMode::Heal, Layer::allGround);
}

}  // namespace quill
