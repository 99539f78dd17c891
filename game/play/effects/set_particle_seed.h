// Gives the backdrop's particles, such as leaves or snow, a fixed seed, so that they look the same at every
// start.
#pragma once

#include <vector>

#include "engine/render/particle_system.h"

namespace quill {

class SetParticleSeed final : public Component {
 public:
  static void Describe(Type<SetParticleSeed>& type);

  std::vector<Ref<ParticleSystem>> setSeedParticles;
  int ParticleSeed = 1;

  void OnStart() override;
};

}  // namespace quill
