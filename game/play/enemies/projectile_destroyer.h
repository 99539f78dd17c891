// A part of an enemy that swallows shots, such as a pot: none bursts there, and he alone feels it. What a
// skill sends is too large for it.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class ProjectileDestroyer final : public Component {
 public:
  static void Describe(Type<ProjectileDestroyer>& type);
  void OnPhysicsStep() override;

 private:
  SoundName gulp;
};

}  // namespace quill
