#include "game/play/devices/traps/trampoline.h"

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "game/play/effects/tumble.h"

namespace quill {

COMPONENT(Trampoline);

void Trampoline::Describe(Type<Trampoline>& type) {
  type.AddFields<&Trampoline::damping, &Trampoline::bounceForce, &Trampoline::multiplier>();
  type.AddClipMethods<&Trampoline::ResetState>();
}

void Trampoline::Init() {
  cloth = Get<Collider>();
  Register();
}

Vec2 Trampoline::GetForce(Vec2 velocity) const {
  return multiplier * (damping * velocity - bounceForce * velocity.Length() * Object().Forward());
}

// Only shots that move into the cloth are thrown back, so none is thrown back twice in a row. Mini-nukes pass
// through it, as through all structures.
void Trampoline::Deflect(Flight& flight) const {
  if (flight.isHeavy || !cloth || !Layers::Touch(flight.layer, Object().Layer()) ||
      Dot(flight.velocity, Object().Forward()) <= 0 || !IsReachedBy(flight))
    return;
  flight.velocity = GetForce(flight.velocity);
  if (flight.shot) PushTrampoline();  // a fast shot turns back before it touches the trigger
}

// A fast shot is thrown back one step before it enters the cloth. Otherwise, it would hit the ground below
// within that step.
bool Trampoline::IsReachedBy(const Flight& flight) const {
  constexpr double safeDepth = 0.1;  // deeper in the cloth, the largest shots already touch the ground
  const Vec2 next = flight.position + flight.velocity * Time::physicsStep;
  return cloth->Contains(flight.position) || cloth->Contains(next - Object().Forward() * safeDepth);
}

void Trampoline::OnTrigger(const Trigger& trigger) {
  const auto* shot = trigger.other ? trigger.other->GetInParents<FlyingShot>() : nullptr;
  if (shot && !shot->isHeavy) PushTrampoline();
}

// Never plays the same animation twice in a row.
void Trampoline::PushTrampoline() const {
  constexpr int animations = 3;
  constexpr double pause = 0.4;
  if (Time::Now() < earliestNextAnimation) return;
  earliestNextAnimation = Time::Now() + pause;
  state = state == 0 ? Random::cosmetic.Range(1, animations + 1)
                     : 1 + (state + Random::cosmetic.Range(0, animations - 1)) % animations;
  Get<Animator>()->SetInteger("state", state);
}

void Trampoline::OnPhysicsStep() {
  if (IsInited && footing.DetectLoss(*Object().Parent())) Tumble::BlowAway(*Object().Parent());
}

void Trampoline::ResetState() { Get<Animator>()->SetInteger("state", 0); }

}  // namespace quill
