#include "game/play/structures/lantern_controller.h"

#include <cmath>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/structures/explodable.h"

namespace quill {

COMPONENT(LanternController);

void LanternController::Describe(Type<LanternController>& type) {
  type.AddChildReferences<&LanternController::_light, &LanternController::_fire>();
}

// Hangs the lantern from the beam by a joint and makes it the beam's sibling, so that it falls when the beam
// is destroyed.
void LanternController::OnStart() {
  SceneObject& lantern = *Object().Parent();
  Body* beam = lantern.GetInParents<Body>();
  if (!beam) return;
  HingeJoint& hinge = *Get<HingeJoint>();
  hinge.SetConnectedBody(beam);
  hinge.SetEnabled(true);
  lantern.SetParent(beam->Object().Parent());
}

void LanternController::OnPhysicsStep() {
  constexpr double wildSwing = 15;  // units per second, on either axis
  const Vec2 velocity = Get<Body>()->Velocity();
  if (std::abs(velocity.x) > wildSwing || std::abs(velocity.y) > wildSwing) Extinguish();
}

HitResult LanternController::Damage(const DamageArgs&) {
  if (isExtinguished) return HitResult::Ignored;
  Extinguish();
  return HitResult::Stopped;
}

void LanternController::Extinguish() {
  constexpr double mass = 8;
  if (std::exchange(isExtinguished, true)) return;
  for (HingeJoint* each : Object().Parent()->GetAllInChildren<HingeJoint>()) {
    each->SetEnabled(false);
    each->Get<Body>()->SetMass(mass);
  }
  Start(&LanternController::Flicker);
}

Routine LanternController::Flicker() {
  constexpr int flashes = 3;
  constexpr double pause = 0.04, fadeTime = 2;
  for (int i = 0; i < 2 * flashes; ++i) {
    co_await Seconds(pause);
    Shine(i % 2 == 1);
  }
  Shine(false);
  for (const HingeJoint* each : Object().Parent()->GetAllInChildren<HingeJoint>())
    Explodable::DissolveParticleWithShader(each->Object(), 2, 4, fadeTime, true);
}

void LanternController::Shine(bool on) {
  constexpr Color dark{0.75f, 0.75f, 0.75f, 1};
  _light->SetEnabled(on);
  _fire->SetEnabled(on);
  Get<SpriteRenderer>()->color = on ? Color() : dark;
}

}  // namespace quill
