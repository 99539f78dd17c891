// The sound of something that works: a fan, a burning fuse, running feet. It goes on for as long as this is
// enabled, rests while the game does, and can't be heard from far away.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class AudioSource;

class Hum final : public Component {
 public:
  static void Describe(Type<Hum>& type);

  SoundName sound;
  double pause = 0;                          // seconds before it begins anew
  void ChangeTo(const SoundName& newSound);  // {}: silence

  void OnFrame() override;
  void OnDisable() override { FallSilent(); }

 private:
  void FallSilent();

  Ref<AudioSource> source;
};

}  // namespace quill
