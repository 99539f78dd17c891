#include "game/play/shots/bombs/zodozi_shuriken.h"

#include <algorithm>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/time/clock.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/structures/building_material.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ZodoziShuriken);

namespace {

constexpr double slowestSpin = 25, fastestSpin = 28;
constexpr double longestFlight = 6;
constexpr double firstDelay = 0.3, nextDelay = 0.1;  // seconds after the whole volley has landed
constexpr int splinters = 5;
constexpr double splinterSpeed = 8;

SoundName ImpactSoundOn(const SceneObject& struck) {
  if (struck.tag.IsOneOf({Tags::Enemy, Tags::Player1})) return "Player_Impact"_sound;
  if (struck.tag.IsOneOf({Tags::Ground, Tags::Barrel})) return "Ground_Impact"_sound;
  return "Wood_Collision"_sound;
}

}  // namespace

void ZodoziShuriken::Describe(Type<ZodoziShuriken>& type) {
  type.InheritFrom<ExplosiveProjectile>();
  type.AddFields<&ZodoziShuriken::Lit>();
}

void ZodoziShuriken::OnStart() {
  rotationSpeed = Random::Range(slowestSpin, fastestSpin) * (Random::Range(0, 2) ? 1 : -1);
}

void ZodoziShuriken::OnPhysicsStep() {
  if (!hasCollided) {
    Object().SetAngle(Object().Angle() + rotationSpeed);
    timeAlive += Time::physicsStep;
    if (timeAlive > longestFlight) End();
  } else if (host && host->ActiveInHierarchy()) {
    Object().SetPosition(host->ToWorld(place));
  } else {
    rb->SetKind(BodyType::Dynamic);  // its host is gone, so it falls
  }
}

void ZodoziShuriken::OnTrigger(const Trigger& trigger) {
  if (hasCollided || !trigger.other || !CountsAsTarget(*trigger.other)) return;
  SceneObject& other = *trigger.other;
  const Vec2 at = Object().Position();
  BuildingMaterial::Of(other).Hit(at, splinters, splinterSpeed);
  if (other.tag == Tags::Ground) ParticleEmitter::GetGroundParticle(other, at, 45);
  if (other.tag == Tags::Barrel) ParticleEmitter::GetMetalSparks(at);
  SoundManager::PlayOnce(ImpactSoundOn(other));
  Strike(other,
         {.BossDamage = other.tag == Tags::Enemy, .PlayerDamage = playerDamage, .Point = at, .From = at});
  StickIn(other);
}

void ZodoziShuriken::StickIn(SceneObject& other) {
  hasCollided = true;
  host = other;
  place = other.ToLocal(Object().Position());
  rb->SetKind(BodyType::Kinematic);
  rb->SetVelocity({});
  if (Lit) Lit->SetActive(true);
  Start(&ZodoziShuriken::Burst);
}

bool ZodoziShuriken::HasVolleyLanded() const {
  return std::ranges::all_of(volley, [](const Ref<Projectile>& each) {
    const auto* star = static_cast<const ZodoziShuriken*>(each.Get());
    return !star || star->hasCollided;
  });
}

Routine ZodoziShuriken::Burst() {
  while (!HasVolleyLanded()) co_await Seconds(nextDelay);
  const auto turn = std::ranges::find(volley, this, &Ref<Projectile>::Get) - volley.begin();
  co_await Seconds(firstDelay + nextDelay * static_cast<double>(turn));
  Explode(nullptr);
}

}  // namespace quill
