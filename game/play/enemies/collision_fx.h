// On a part that may come off: lands with a thud and a puff of dust.
#pragma once

#include <optional>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/base/audio_type.h"

namespace quill {

class ParticleSystem;

class CollisionFX final : public Component {
 public:
  static void Describe(Type<CollisionFX>& type);

  void OnContact(const Contact& contact) override;

 private:
  Ref<ParticleSystem> particle;
  std::optional<AudioType> audioType;  // else it lands in silence
};

}  // namespace quill
