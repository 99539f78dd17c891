#include "game/play/enemies/collision_fx.h"

#include "engine/object/fields.h"
#include "engine/render/particle_system.h"
#include "game/base/tags.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(CollisionFX);

void CollisionFX::Describe(Type<CollisionFX>& type) {
  type.AddFields<&CollisionFX::particle, &CollisionFX::audioType>();
}

void CollisionFX::OnContact(const Contact& contact) {
  constexpr double hardLanding = 15;
  if (!contact.other || contact.other->tag != Tags::Ground || contact.speed <= hardLanding) return;
  if (particle->IsPlaying()) return;
  particle->Play();
  SoundManager::PlayOnceAt(Object().Position(), audioType);
}

}  // namespace quill
