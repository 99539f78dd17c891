#include "game/ui/sound/hum.h"

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(Hum);

void Hum::Describe(Type<Hum>& type) { type.Fields<&Hum::sound>(); }

void Hum::ChangeTo(AudioType newSound) {
  FallSilent();
  sound = newSound;
  SetEnabled(sound != AudioType::None);
}

void Hum::OnFrame() {
  SoundManager* sounds = SoundManager::Instance();
  if (!sounds || Time::IsStopped() || !SoundManager::IsInEarshot(Object().Position()))
    FallSilent();
  else if (!source)
    source = sounds->PlayEventRepeatable(sound);
}

void Hum::FallSilent() {
  if (source) source->Object().Destroy();
  source = nullptr;
}

}  // namespace quill
