#include "game/play/enemies/fly_apart.h"

#include <algorithm>

#include "engine/data/random.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/structures/wreck.h"

namespace quill {

namespace {

// A hull has inactive pieces as children. They fly off in its place.
bool IsHull(const SceneObject& part) {
  return std::ranges::any_of(part.Children(),
                             [](SceneObject* each) { return !each->ActiveSelf() && each->Get<Body>(); });
}

}  // namespace

void FlyApart(SceneObject& machine) {
  constexpr double spin = 720, blastRadius = 7, blastForce = 600, blastTime = 0.14;
  for (Body* each : machine.GetAllInChildren<Body>(true))
    if (&each->Object() != &machine && !IsHull(each->Object()))
      Wreck{.spin = Random::Range(-spin, spin)}.Release(each->Object());
  for (SpriteRenderer* each : machine.GetAllInChildren<SpriteRenderer>()) each->SetEnabled(false);
  for (Collider* each : machine.GetAllInChildren<Collider>()) each->SetEnabled(false);
  for (ParticleSystem* each : machine.GetAllInChildren<ParticleSystem>())
    if (each->loops) each->Stop();  // such as smoke, which would hang in the air
  BlastController::Spawn(machine.Position(), blastRadius, blastForce, blastTime);
}

}  // namespace quill
