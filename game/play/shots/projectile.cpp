#include "game/play/shots/projectile.h"

#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/trail_renderer.h"
#include "engine/time/clock.h"
#include "game/play/hits/flight.h"
#include "game/play/player/shooting_manager.h"

namespace quill {

void Projectile::Describe(Type<Projectile>& type) {
  type.Field("bossDamage", &Projectile::bossDamage);
  type.Field("boostPercent", &Projectile::boostPercent);
}

void Projectile::OnCreate() {
  rb = Get<Body>();
  trail = GetInChildren<TrailRenderer>(true);
  initialXPos = Object().Position().x;
}

void Projectile::Shoot(Vec2 direction, double force) {
  Get<Body>()->SetVelocity(direction * force);
  Object().Add<Flier>();
}

void Projectile::OnFrame() {
  const Vec2 at = Object().Position();
  if (at.y >= lowest && at.y <= highest && at.x <= initialXPos + reach) return;
  Object().SetActive(false);
  projectileDisabled.Raise();
}

bool Projectile::ActivationRequirementsMet() const {
  constexpr double earliest = 0.2, standstill = 0.1;
  return Input::PointerDown() && !Input::IsOverInterface(Input::Touches().front().finger) &&
         ShootingManager::canActivateProjectiles && Time::Scale() > standstill && timeAlive > earliest;
}

void Projectile::OnDisable() {
  if (trail) trail->Clear();
}

}  // namespace quill
