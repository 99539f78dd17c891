#include "game/play/hits/flight.h"

#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/base/cheats.h"
#include "game/play/hits/shown_radii.h"

namespace quill {

COMPONENT(FlyingShot);

void Flight::ApplyDeflectors() {
  effectiveGravityScale = gravityScale;
  effectiveDrag = drag;
  for (const ShotDeflector* each : ShotDeflector::all) each->Deflect(*this);
}

void Flight::Move() {
  velocity += Physics::gravity * (effectiveGravityScale * Time::physicsStep);
  velocity *= 1 / (1 + effectiveDrag * Time::physicsStep);
  position += velocity * Time::physicsStep;
}

void Flight::Bounce(Vec2 surface, Vec2 normal) {
  constexpr double clear = 0.05;  // distance from the wall, or the next step would hit it again
  position = surface + normal * clear;
  velocity -= normal * (2 * Dot(velocity, normal));
}

void FlyingShot::OnEnable() {
  const Body& body = *Get<Body>();
  flight = {.gravityScale = body.GravityScale(), .drag = body.Drag(), .shot = &Object()};
}

void FlyingShot::OnPhysicsStep() {
  Body& body = *Get<Body>();
  // The shot is stuck or digs. Wind would carry it through solid ground.
  if (body.Kind() != BodyType::Dynamic) return;
  // Another component may have changed gravity or drag since the last step.
  if (body.GravityScale() != flight.effectiveGravityScale) flight.gravityScale = body.GravityScale();
  if (body.Drag() != flight.effectiveDrag) flight.drag = body.Drag();
  flight.isHeavy = isHeavy;
  flight.layer = Object().Layer();
  flight.position = Object().Position();
  const Vec2 before = flight.velocity = body.Velocity();
  flight.ApplyDeflectors();
  flight.hasHitObject = false;
  if (flight.velocity != before) {
    body.SetVelocity(flight.velocity);
    constexpr Color yellow{1, 0.92, 0.16, 1};
    if (Cheats::fanDebugging) ShownRadii::ShowRadius(flight.position, yellow, 0, 1.5);
  }
  if (flight.effectiveGravityScale != body.GravityScale()) body.SetGravityScale(flight.effectiveGravityScale);
  if (flight.effectiveDrag != body.Drag()) body.SetDrag(flight.effectiveDrag);
}

}  // namespace quill
