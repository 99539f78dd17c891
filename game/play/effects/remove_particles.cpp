#include "game/play/effects/remove_particles.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"

namespace quill {

COMPONENT(RemoveParticles);

void RemoveParticles::Describe(Type<RemoveParticles>& type) {
  type.Field("smokePrefab", &RemoveParticles::smokePrefab);
}

void RemoveParticles::GetAllParticle(SceneObject& fragment) {
  particles.push_back(fragment);
  timer.Stop();
  timer = Start(&RemoveParticles::Remove);
}

Routine RemoveParticles::Remove() {
  co_await Seconds(5);
  Vec2 sum;
  int count = 0;
  for (const Ref<SceneObject>& each : particles) {
    if (!each) continue;
    sum += each->Position();
    ++count;
  }
  if (count > 0) Assets::Instantiate(smokePrefab, {.position = sum / count});
  co_await Seconds(0.2);
  for (const Ref<SceneObject>& each : particles)
    if (each) each->Destroy();
  particles.clear();
}

}  // namespace quill
