#include "game/play/structures/play_sound_on_hit.h"

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PlaySoundOnHit);

void PlaySoundOnHit::Describe(Type<PlaySoundOnHit>& type) {
  type.AddFields<&PlaySoundOnHit::sound, &PlaySoundOnHit::minVelocity, &PlaySoundOnHit::resetTime>();
}

void PlaySoundOnHit::OnContact(const Contact& contact) {
  if (contact.speed <= minVelocity || Time::Now() < silentUntil) return;
  silentUntil = Time::Now() + resetTime;
  SoundManager::PlayOnceAt(Object().Position(), sound);
}

}  // namespace quill
