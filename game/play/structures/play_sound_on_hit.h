// Plays a sound when something hits its object hard enough, with a cooldown.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class PlaySoundOnHit final : public Component {
 public:
  static void Describe(Type<PlaySoundOnHit>& type);

  SoundName sound;
  double minVelocity = 4;
  double resetTime = 0.5;  // seconds

  void OnContact(const Contact& contact) override;

 private:
  double silentUntil = 0;  // game time
};

}  // namespace quill
