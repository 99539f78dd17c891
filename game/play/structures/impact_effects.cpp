#include "game/play/structures/impact_effects.h"

#include "engine/data/random.h"
#include "engine/physics/body.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/structures/building_material.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

void ImpactEffects::Show(const SceneObject& struck, const Contact& impact, Effect answer) {
  const bool isStep = impact.otherBody && impact.otherBody->Object().Layer() == Layer::holder;
  if (Time::Now() >= noParticlesUntil && !isStep && !impact.points.empty())
    ThrowParticles(struck, impact.points[0], answer);
  if (Time::Now() >= silentUntil) {
    silentUntil = Time::Now() + Random::cosmetic.Range(0.4, 0.6);
    SoundManager::PlayCollision(struck.Position(), BuildingMaterial::Of(struck).impactSound);
  }
}

void ImpactEffects::ThrowParticles(const SceneObject& struck, Vec2 at, Effect answer) {
  if (answer == Effect::Sparks) {
    noParticlesUntil = Time::Now() + Random::cosmetic.Range(0.4, 0.6);
    ParticleEmitter::GetMetalSparks(at);
    return;
  }
  constexpr double speed = 8;
  const BuildingMaterial& material = BuildingMaterial::Of(struck);
  noParticlesUntil = Time::Now() + Random::cosmetic.Range(material.shortestPause, material.longestPause);
  material.Hit(at, material.splinters, speed);
}

}  // namespace quill
