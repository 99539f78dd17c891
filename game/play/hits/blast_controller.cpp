#include "game/play/hits/blast_controller.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/time/clock.h"
#include "game/play/hits/blast_listener.h"

namespace quill {

COMPONENT(BlastController);

namespace {

constexpr int maxColliders = 256;
constexpr double invertAt = 0.96;  // fraction of the lifetime left when `doInvert` takes effect
// Share of the force at the rim, so that distant bodies topple instead of flying off.
constexpr double edgeForce = 0.3;

}  // namespace

void BlastController::Describe(Type<BlastController>& type) { type.AddFields<&BlastController::doInvert>(); }

BlastController* BlastController::Spawn(Vec2 position, double radius, double magnitude, double lifetime,
                                        double variation) {
  SceneObject* made = Assets::Instantiate("BlastForce"_template, {.position = position});
  BlastController* blast = made ? made->Get<BlastController>() : nullptr;
  if (!blast) return nullptr;
  blast->Setup(radius, magnitude, lifetime, variation);
  made->SetActive(true);
  BlastListener::NotifyAll(position, radius);
  return blast;
}

void BlastController::Setup(double newRadius, double newMagnitude, double newLifetime, double newVariation) {
  radius = newRadius;
  magnitude = newMagnitude;
  variation = newVariation;
  counter = lifetime = newLifetime;
  if (auto* area = Get<CircleCollider>()) area->SetRadius(radius);
}

// Counts physics steps instead of frames: the total push is the same at every frame rate.
void BlastController::OnPhysicsStep() {
  if (counter < Time::physicsStep / 2) {
    Object().Destroy();
    SetEnabled(false);
    return;
  }
  Push();
  counter -= Time::physicsStep;
  if (doInvert && counter < invertAt * lifetime) {
    magnitude *= -2;
    doInvert = false;
  }
}

void BlastController::Push() const {
  const Vec2 center = Object().Position();
  Collider* buffer[maxColliders];
  std::vector<Body*> pushed;
  for (const Collider* each : Physics::InCircle(
           center, radius, buffer, {.layers = Layers::TouchedBy(Object().Layer()), .triggers = false})) {
    Body* body = each->AttachedBody();
    if (!body || body->Kind() != BodyType::Dynamic || std::ranges::find(pushed, body) != pushed.end())
      continue;
    pushed.push_back(body);
    const Vec2 offset = body->WorldMassCenter() - center;
    const double share = Lerp(1, edgeForce, std::min(offset.Length() / radius, 1.0));
    body->AddForce(offset.Normalized() * (share * (magnitude + variation * Random::Value())));
  }
}

}  // namespace quill
