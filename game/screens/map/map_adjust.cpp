#include "game/screens/map/map_adjust.h"

#include "engine/object/fields.h"
#include "engine/render/particle_system.h"
#include "game/screens/map/level_map_manager.h"

namespace quill {

COMPONENT(UITransformAdjust);
COMPONENT(ParticleScaleAdjust);

namespace {

constexpr double usualAspect = 2;

}  // namespace

void UITransformAdjust::Describe(Type<UITransformAdjust>& type) {
  type.AddFields<&UITransformAdjust::variation, &UITransformAdjust::scaleCorr>();
}

void UITransformAdjust::OnStart() { LevelMapManager::mapReady.Add(this, &UITransformAdjust::Adjust); }

void UITransformAdjust::Adjust(double aspect) {
  Object().SetLocalPosition(Object().LocalPosition() + variation * (aspect - usualAspect));
  Object().SetLocalScale(Object().LocalScale() * (scaleCorr / aspect));
}

void ParticleScaleAdjust::Describe(Type<ParticleScaleAdjust>& type) {
  type.AddFields<&ParticleScaleAdjust::adjustSpeed>();
}

void ParticleScaleAdjust::OnStart() { LevelMapManager::mapReady.Add(this, &ParticleScaleAdjust::Adjust); }

void ParticleScaleAdjust::Adjust(double aspect) {
  const double width = aspect / usualAspect;
  Object().SetLocalScale(Object().LocalScale() / width);
  ParticleSystem* particles = Get<ParticleSystem>();
  if (!adjustSpeed || !particles) return;
  particles->speed.from *= width;
  particles->speed.to *= width;
}

}  // namespace quill
