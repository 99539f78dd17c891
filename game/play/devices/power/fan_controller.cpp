#include "game/play/devices/power/fan_controller.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/level/enemy.h"
#include "game/play/level/stage.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/wreck.h"
#include "game/ui/sound/hum.h"

namespace quill {

COMPONENT(FanController);

void FanController::Describe(Type<FanController>& type) {
  type.InheritFrom<PoweredDevice>();
  type.AddFields<&FanController::fanType, &FanController::Const, &FanController::K1, &FanController::K2,
                 &FanController::canBeDestroyed, &FanController::contactParticle>();
  type.AddChildReferences<&FanController::pushingParticle, &FanController::fanBody>();
  type.AddOptionalChildReferences<&FanController::pullingParticle>();
}

void FanController::Init() {
  area = Get<Collider>();
  fanAnim = GetInChildren<Animator>();
  Blow(true);
  Register();
}

void FanController::Blow(bool on) {
  area->SetEnabled(on);
  AirStreamParticles().SetActive(on);
  Get<Hum>()->SetEnabled(on);
}

// --- The air stream

Vec2 FanController::FanBlow(Vec2 position) const {
  return WindAt(position, Object()) * (fanType == FanType::Pushing ? 1 : -1);
}

void FanController::Deflect(Flight& flight) const {
  if (IsOperational() && !flight.isHeavy && area && area->Contains(flight.position))
    flight.velocity += FanBlow(flight.position);
}

void FanController::OnPhysicsStep() {
  if (!IsInited) return;
  if (canBeDestroyed && fanBody->ActiveSelf() && footing.DetectLoss(Object())) DestroyFan();
  if (IsOperational())
    BlowLooseThings();
  else if (fanAnim)
    fanAnim->speed = std::max(0.0, fanAnim->speed - Time::physicsStep);
}

// Moves broken pieces and dead enemies. Living enemies and sleeping bodies aren't affected.
void FanController::BlowLooseThings() const {
  constexpr std::uint32_t layers = Layers::Mask(Layer::Default) | Layers::Mask(Layer::enemy) |
                                   Layers::Mask(Layer::deadBody) | Layers::Mask(Layer::looseFragment);
  constexpr double calm = 0.96;  // damping; without it, bodies would never settle
  Collider* buffer[20];
  std::vector<const Body*> pushed;
  for (const Collider* each : Physics::Overlapping(*area, buffer, {.layers = layers, .triggers = false})) {
    Body* body = each->AttachedBody();
    if (!body || !body->IsMovedBySolver() || !body->Awake() || body->Get<FlyingShot>() ||
        std::ranges::find(pushed, body) != pushed.end())
      continue;
    pushed.push_back(body);
    const auto* enemy = body->GetInParents<Enemy>();
    if (!enemy || enemy->isDead)
      body->SetVelocity((body->Velocity() + FanBlow(body->Object().Position())) * calm);
  }
}

// --- Stopping

void FanController::Deactivate() {
  if (!HasPower()) return;
  PoweredDevice::Deactivate();
  WakeHoveringBodies();
  Blow(false);
}

void FanController::WakeHoveringBodies() const {
  Collider* buffer[20];
  for (const Collider* each : Physics::Overlapping(*area, buffer, {.triggers = false}))
    if (Body* body = each->AttachedBody()) body->Wake();
}

HitResult FanController::Damage(const DamageArgs& hit) {
  if (!hit.BreaksDevices() || !fanBody->ActiveSelf()) return HitResult::Ignored;
  if (canBeDestroyed) DestroyFan();
  return HitResult::Stopped;
}

void FanController::DestroyFan() {
  constexpr double bladeSpeed = 18, bladeSpin = 720;
  if (!fanBody->ActiveSelf()) return;
  for (Explodable* each : fanBody->GetAllInChildren<Explodable>())
    each->Explode(true, ScorchType::Random, false, false);
  for (SpriteRenderer* each : fanBody->GetAllInChildren<SpriteRenderer>())
    Wreck{.push = Object().Up() * bladeSpeed, .spin = bladeSpin}.Release(each->Object());
  fanBody->SetActive(false);
  Deactivate();
}

void FanController::OnContact(const Contact& contact) {
  constexpr double pause = 0.25, gentleTouch = 1;
  if (contactParticle.empty() || !contact.other || contact.other->tag == Tags::Ground ||
      contact.speed <= gentleTouch || contact.points.empty() || Time::Now() < nextParticlesAt)
    return;
  nextParticlesAt = Time::Now() + pause;
  ParticleEmitter::GetParticle(contactParticle, contact.points[0], 90);
}

}  // namespace quill
