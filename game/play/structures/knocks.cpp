#include "game/play/structures/knocks.h"

#include "engine/data/random.h"
#include "engine/physics/body.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/play/structures/building_material.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

void Knocks::Show(const SceneObject& struck, const Contact& knock) {
  const BuildingMaterial& material = BuildingMaterial::Of(struck);
  const bool isStep = knock.otherBody && knock.otherBody->Object().Layer() == Layer::holder;
  if (Time::Now() >= particlesFrom && !isStep && !knock.points.empty()) {
    constexpr double speed = 8;
    particlesFrom = Time::Now() + Random::looks.Range(material.shortestPause, material.longestPause);
    material.Hit(knock.points[0], material.splinters, speed);
  }
  if (Time::Now() >= soundFrom) {
    soundFrom = Time::Now() + Random::looks.Range(0.4, 0.6);
    if (SoundManager* sounds = SoundManager::Instance())
      sounds->PlayCollision(material.knockSound, struck.Position());
  }
}

}  // namespace quill
