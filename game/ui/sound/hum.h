// A repeating sound for something that runs: a fan, a burning fuse, footsteps. It plays while the component
// is enabled, pauses with the game, and stops when the camera is too far away.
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
  double pause = 0;                          // seconds between repetitions
  void ChangeTo(const SoundName& newSound);  // {} stops the sound

  void OnFrame() override;
  void OnDisable() override { StopSound(); }

 private:
  void StopSound();

  Ref<AudioSource> source;
};

}  // namespace quill
