// Effects of hard impacts on a structure: splinters or sparks, and a sound, each with a cooldown.
#pragma once

#include "engine/physics/contact.h"

namespace quill {

class ImpactEffects {
 public:
  enum class Effect { Splinters, Sparks };  // sparks are for objects that take no damage

  void Show(const SceneObject& struck, const Contact& impact, Effect answer = Effect::Splinters);

 private:
  void ThrowParticles(const SceneObject& struck, Vec2 at, Effect answer);

  double noParticlesUntil = 0, silentUntil = 0;  // game time
};

}  // namespace quill
