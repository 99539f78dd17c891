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

void Hum::OnFrame() {
  if (Time::IsStopped() || !SoundManager::IsInEarshot(Object().Position()))
    FallSilent();
  else if (!source)
    source = SoundManager::PlayEventRepeatable(sound, pause);
}

void Hum::FallSilent() {
  if (source) source->Object().Destroy();
  source = nullptr;
}

}  // namespace quill
