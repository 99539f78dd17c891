#include "game/ui/sound/hum.h"

#include "engine/audio/audio_source.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(Hum);

void Hum::Describe(Type<Hum>& type) { type.Fields<&Hum::sound, &Hum::pause>(); }

void Hum::ChangeTo(const SoundName& newSound) {
  FallSilent();
  sound = newSound;
  SetEnabled(!sound.empty());
}

// A pause holds it where it is: the countdown of a bomb would begin anew.
void Hum::OnFrame() {
  const SoundManager* sounds = SoundManager::Instance();
  if (!sounds || !sounds->canPlaySoundFX || !SoundManager::IsInEarshot(Object().Position()))
    return FallSilent();
  if (source || Time::IsStopped()) return;
  source = SoundManager::PlayEventRepeatable(sound, pause);
  if (source) source->Object().Add<AudioSourcePauser>();
}

void Hum::FallSilent() {
  if (source) source->Object().Destroy();
  source = nullptr;
}

}  // namespace quill
