#include "game/play/shots/rockets/digging_rocket_controller.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/queries.h"
#include "engine/terrain/destructible_sprite.h"
#include "engine/terrain/terrain.h"
#include "game/base/layer.h"
#include "game/play/effects/particle_emitter.h"
#include "game/ui/sound/hum.h"

namespace quill {

COMPONENT(DiggingRocketController);

namespace {

constexpr double bite = 0.8;  // units between two cuts; enough for the nose to reach solid ground again
constexpr double noseRadius = 0.3;
constexpr int clods = 7;

}  // namespace

void DiggingRocketController::Describe(Type<DiggingRocketController>& type) {
  type.InheritFrom<BasicRocketController>();
  type.AddFields<&DiggingRocketController::diggingShape, &DiggingRocketController::groundsDurability,
                 &DiggingRocketController::diggingDurability, &DiggingRocketController::groundDiggingSpeed,
                 &DiggingRocketController::concreteDiggingSpeed, &DiggingRocketController::explodeTimerOnExit,
                 &DiggingRocketController::digSize, &DiggingRocketController::coll>();
}

void DiggingRocketController::OnPhysicsStep() {
  if (!isDigging) BasicRocketController::OnPhysicsStep();
}

bool DiggingRocketController::CanDigThrough(const SceneObject& other) {
  return (Layers::Mask(other.Layer()) & Layer::allGround) && other.Get<DestructibleSprite>();
}

void DiggingRocketController::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !CountsAsTarget(*trigger.other)) return;
  // While the rocket digs, `Burrow` checks the ground ahead. Any other target was touched in the same step as
  // the ground, and makes the rocket explode.
  if (isDigging && (Layers::Mask(trigger.other->Layer()) & Layer::allGround)) return;
  if (CanDigThrough(*trigger.other))
    Dig();
  else
    Explode(trigger.otherCollider.Get());
}

void DiggingRocketController::Dig() {
  if (!isDigging) Start(&DiggingRocketController::Burrow);
}

Routine DiggingRocketController::Burrow() {
  const Vec2 flight = rb->Velocity();
  SetUnderground(true);
  while (const Collider* ground = GroundAhead()) {
    if (!CanDigThrough(ground->Object())) co_return Explode(ground);
    const int soil = ground->Object().Layer();
    const double pace = (soil == Layer::Concrete ? concreteDiggingSpeed : groundDiggingSpeed) / 10;
    rb->SetVelocity(flight.Normalized() * pace);
    Cut(soil);
    co_await Seconds(bite / pace);
    diggingDurability -= groundsDurability * bite / pace;
    if (diggingDurability < 0) co_return Explode(nullptr);
  }
  SetUnderground(false);
  rb->SetVelocity(flight);
  co_await Seconds(explodeTimerOnExit);
  if (!isDigging) Explode(nullptr);
}

// Prefers rock, which can overlap the earth around it.
const Collider* DiggingRocketController::GroundAhead() const {
  Collider* buffer[10];
  const auto found = Physics::InCircle(coll->Position(), noseRadius, buffer,
                                       {.layers = Layer::allGround, .triggers = false});
  const auto rock =
      std::ranges::find_if(found, [](Collider* each) { return !CanDigThrough(each->Object()); });
  if (rock != found.end()) return *rock;
  return found.empty() ? nullptr : found[0];
}

void DiggingRocketController::Cut(int soil) const {
  soil == Layer::Concrete ? ParticleEmitter::ConcreteDig(coll->Position(), clods)
                          : ParticleEmitter::GroundDig(coll->Position(), clods);
  CutHole(Object().Position(), soil);
}

void DiggingRocketController::CutHole(Vec2 at, int layer) const {
  Terrain::ApplyStamp(diggingShape, at, {digSize, digSize}, 0, StampMode::Cut, Layers::Mask(layer));
}

void DiggingRocketController::SetUnderground(bool underground) {
  isDigging = underground;
  rb->SetKind(underground ? BodyType::Kinematic : BodyType::Dynamic);
  MoveToLayer(underground ? Layer::undergroundObjects : Layer::playerProjectile);
  if (Hum* hum = Get<Hum>()) hum->SetEnabled(underground);
  if (auto* anim = GetInChildren<Animator>()) anim->SetBool("isDigging", underground);
}

}  // namespace quill
