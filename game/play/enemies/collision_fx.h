// On a part that may come off: lands with a thud and a puff of dust.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class ParticleSystem;

class CollisionFX final : public Component {
 public:
  static void Describe(Type<CollisionFX>& type);

  void OnContact(const Contact& contact) override;

 private:
  Ref<ParticleSystem> particle;
  SoundName audioType;  // none: it lands in silence
};

}  // namespace quill
