#include "game/play/effects/set_particle_seed.h"

#include "engine/object/fields.h"

namespace quill {

COMPONENT(SetParticleSeed);

void SetParticleSeed::Describe(Type<SetParticleSeed>& type) {
  type.AddFields<&SetParticleSeed::setSeedParticles, &SetParticleSeed::ParticleSeed>();
}

void SetParticleSeed::OnStart() {
  for (const Ref<ParticleSystem>& top : setSeedParticles) {
    if (!top) continue;
    top->Stop();
    top->Clear();
    for (ParticleSystem* each : top->Object().GetAllInChildren<ParticleSystem>(true))
      each->SetSeed(ParticleSeed);
    top->Play();
  }
}

}  // namespace quill
