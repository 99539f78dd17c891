#include "game/play/enemies/vehicles/wheel.h"

#include <numbers>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"

namespace quill {

COMPONENT(Wheel);

void Wheel::OnStart() { previousX = Object().Position().x; }

void Wheel::OnPhysicsStep() {
  const double x = Object().Position().x, rolled = x - std::exchange(previousX, x);
  if (rolled == 0 || Get<Body>()->Kind() == BodyType::Dynamic) return;  // the wheel has come off
  const double turn = rolled / Get<CircleCollider>()->WorldRadius() * 180 / std::numbers::pi;
  Object().SetAngle(Object().Angle() - turn);
}

}  // namespace quill
