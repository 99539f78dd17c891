// Sounds when something hits its object hard enough, and not again for a while.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/base/audio_type.h"

namespace quill {

class PlaySoundOnHit final : public Component {
 public:
  static void Describe(Type<PlaySoundOnHit>& type);

  AudioType sound = AudioType::None;
  double minVelocity = 4;
  double resetTime = 0.5;  // seconds

  void OnContact(const Contact& contact) override;

 private:
  double soundsFrom = 0;  // game time
};

}  // namespace quill
