// Plays a sound and a puff of dust when the object hits the ground hard. For parts that can break off.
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
  SoundName audioType;  // empty: no sound
};

}  // namespace quill
