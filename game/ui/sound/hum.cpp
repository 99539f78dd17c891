#include "game/ui/sound/hum.h"

#include "engine/audio/audio_source.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(Hum);

void Hum::Describe(Type<Hum>& type) { type.AddFields<&Hum::sound, &Hum::pause>(); }

void Hum::ChangeTo(const SoundName& newSound) {
  StopSound();
  sound = newSound;
  SetEnabled(!sound.empty());
}

// While the game is paused, the sound is paused, not stopped: a bomb's countdown would otherwise start over.
void Hum::OnFrame() {
  const SoundManager* sounds = SoundManager::Instance();
  if (!sounds || !sounds->canPlaySoundFX || !SoundManager::IsInEarshot(Object().Position()))
    return StopSound();
  if (source || Time::IsStopped()) return;
  source = SoundManager::PlayEventRepeatable(sound, pause);
  if (source) source->Object().Add<AudioSourcePauser>();
}

void Hum::StopSound() {
  if (source) source->Object().Destroy();
  source = nullptr;
}

}  // namespace quill
