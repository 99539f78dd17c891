// A part of an enemy that swallows shots, such as a pot. The shot doesn't explode and only hurts this enemy.
// Heavy shots, which skills fire, are not swallowed.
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
