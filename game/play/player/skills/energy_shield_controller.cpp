#include "game/play/player/skills/energy_shield_controller.h"

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/tween/tween.h"
#include "game/base/tags.h"
#include "game/play/hits/frozen.h"
#include "game/play/level/postman.h"
#include "game/play/shots/projectile.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(EnergyShieldController);

namespace {

constexpr double smallest = 0.1, growTime = 0.8;

}  // namespace

void EnergyShieldController::Describe(Type<EnergyShieldController>& type) {
  type.AddFields<&EnergyShieldController::hit, &EnergyShieldController::hitWeapons,
                 &EnergyShieldController::sparks, &EnergyShieldController::lifetime>();
}

void EnergyShieldController::OnStart() {
  const double fullSize = Object().LocalScale().x;
  shieldSize = fullSize * Get<CircleCollider>()->Radius();
  frozen = Frozen::FreezeAround(Object().Position(), shieldSize);
  Register();
  sparks->Play();
  Grow(smallest, fullSize);
  Invoke(&EnergyShieldController::DeactivateShield, lifetime);
}

void EnergyShieldController::Grow(double from, double to) {
  SoundManager::PlayOnce("Shield_Activate"_sound);
  Object().SetLocalScale({from, from});
  Tween::Scale(Object(), {to, to}, growTime).With(Ease::InOutElastic);
}

bool EnergyShieldController::Covers(Vec2 place) const {
  return isActive && Distance(place, Object().Position()) < shieldSize;
}

void EnergyShieldController::OnFrame() {
  if (!Postman::Living()) DeactivateShield();
}

void EnergyShieldController::DeactivateShield() {
  if (!std::exchange(isActive, false)) return;
  Unregister();
  frozen.clear();
  Grow(Object().LocalScale().x, smallest);
  Object().Destroy(growTime);
}

void EnergyShieldController::OnTrigger(const Trigger& touch) {
  if (!isActive || !touch.other || !touch.otherCollider) return;
  auto* shot = touch.other->GetInParents<Projectile>();
  if (!shot && !touch.other->tag.IsOneOf({Tags::cannonBall, Tags::Arrow, Tags::Hammer, Tags::SkillRocket,
                                          Tags::NukeBomb, Tags::Rocket}))
    return;
  const Body* body = touch.otherCollider->AttachedBody();
  const Vec2 place = touch.other->Position();
  if (!body) return;
  const bool comesIn = Dot(body->Velocity(), Object().Position() - place) > 0;
  // Bombs carried by a parrot are kinematic and have no velocity. The postman's own throwing stars, which may
  // stick to the shield, have the tag `Rocket`.
  const bool isCarried = body->Kind() == BodyType::Kinematic && touch.other->tag != Tags::Rocket;
  if (!comesIn && !isCarried) return;
  HitAt(place);
  if (shot)
    shot->End();
  else if (touch.other->tag != Tags::Hammer)
    body->Object().Destroy();
}

void EnergyShieldController::HitAt(Vec2 place) {
  const double angle = (place - Object().Position()).Angle();
  hit->SetAngle(angle);
  ParticleSystem::PlayAll(*hit);
  hitWeapons->Object().SetPosition(place);
  ParticleSystem::PlayAll(hitWeapons->Object());
  SoundManager::PlayOnce("Shield_Absorb"_sound);
}

}  // namespace quill
