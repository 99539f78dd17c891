// The sound of something that works: a fan, a burning fuse, running feet. It goes on for as long as this is
// enabled, rests while the game does, and can't be heard from far away.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/base/audio_type.h"

namespace quill {

class AudioSource;

class Hum final : public Component {
 public:
  static void Describe(Type<Hum>& type);

  AudioType sound = AudioType::None;
  void ChangeTo(AudioType newSound);  // None: silence

  void OnFrame() override;
  void OnDisable() override { FallSilent(); }

 private:
  void FallSilent();

  Ref<AudioSource> source;
};

}  // namespace quill
