#include "game/play/devices/water/underwater_bubbles.h"

#include "engine/object/fields.h"
#include "engine/render/particle_system.h"

namespace quill {

COMPONENT(UnderwaterBubbles);

void UnderwaterBubbles::Describe(Type<UnderwaterBubbles>& type) {
  type.AddFields<&UnderwaterBubbles::_particleLevel, &UnderwaterBubbles::_particles,
                 &UnderwaterBubbles::_waterLevel, &UnderwaterBubbles::_normal>();
}

void UnderwaterBubbles::SetWater(Water* newWater) {
  water = newWater;
  UpdateBubblesEnabling();
}

void UnderwaterBubbles::UpdateBubblesEnabling() {
  const Vec2 mouth = _particleLevel->Position();
  if (water && water->SurfaceYAt(mouth.x) >= mouth.y)
    _particles->Play();
  else
    _particles->Stop();
}

void UnderwaterBubbles::OnLateFrame() {
  if (!water) return;
  UpdateBubblesEnabling();
  const double x = Object().Position().x;
  _waterLevel->SetPosition({x, water->SurfaceYAt(x)});
  _waterLevel->SetAngle(_normal == SurfaceNormal::Up ? 0 : 180);
}

}  // namespace quill
