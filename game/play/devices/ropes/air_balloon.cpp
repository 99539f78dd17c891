#include "game/play/devices/ropes/air_balloon.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(AirBalloon);

void AirBalloon::Describe(Type<AirBalloon>& type) {
  type.AddFields<&AirBalloon::_popVfx, &AirBalloon::_armour>();
}

void AirBalloon::OnStart() {
  home = Object().Position();
  load = carried;
}

// Holds the balloon at its position by a spring in each direction. Its lift adapts to things that are put on
// its load, up to almost twice the original mass.
void AirBalloon::OnPhysicsStep() {
  constexpr double upwards = 2.5, sideways = 0.7;  // spring frequencies, in radians per second
  constexpr double most = 1.9, learning = 0.2;
  constexpr double gravityScale = 3.6;  // of the load
  Body& body = *Get<Body>();
  const double g = -Physics::gravity.y * gravityScale, mass = carried + body.Mass();
  const Vec2 offset = home - Object().Position(), speed = body.Velocity();
  load = std::clamp(load + learning * carried * offset.y * Time::physicsStep, 0.0, most * carried);
  const double lift = load * g + mass * upwards * (upwards * offset.y - 2 * speed.y);
  body.AddForce(
      {mass * sideways * (sideways * offset.x - 2 * speed.x), std::clamp(lift, 0.0, most * carried * g)});
}

HitResult AirBalloon::Damage(const DamageArgs& hit) {
  constexpr double pause = 1;
  const bool isBeam = hit.CustomData == Tags::LaserBeam;  // goes through all plates
  if (Time::Now() < vulnerableFrom && !isBeam) return HitResult::Stopped;
  vulnerableFrom = Time::Now() + pause;
  if (_armour.empty() || isBeam)
    Pop();
  else
    LoseArmour();
  return HitResult::Stopped;
}

void AirBalloon::LoseArmour() {
  const auto plate = _armour.begin() + Random::Range(0, static_cast<int>(_armour.size()));
  (*plate)->Object().SetParent(nullptr);
  (*plate)->Object().SetLayer(Layer::walkingEnemy);
  (*plate)->SetKind(BodyType::Dynamic);
  _armour.erase(plate);
}

void AirBalloon::OnContact(const Contact& contact) {
  constexpr double hardHit = 20;
  if (contact.speed > hardHit && contact.other && !contact.other->Get<AirBalloon>()) Damage({});
}

// Enemies' arrows and blades are triggers that only hurt the postman, but they pop balloons, too.
void AirBalloon::OnTrigger(const Trigger& trigger) {
  if (trigger.other && trigger.other->Layer() == Layer::enemyProjectile) Damage({});
}

void AirBalloon::Pop() {
  if (std::exchange(isPopped, true)) return;
  if (SceneObject* burst = Assets::Instantiate(_popVfx, {.position = Object().Position()}))
    burst->SetActive(true);
  SoundManager::PlayOnceAt(Object().Position(), "BalloonExplosion"_sound);
  Object().Destroy();
}

}  // namespace quill
