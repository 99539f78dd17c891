#include "game/play/enemies/enemy_shield.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/physics/queries.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/terrain.h"
#include "engine/time/clock.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/effects/clean_up.h"
#include "game/play/enemies/shield_generator.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/hits/frozen.h"
#include "game/play/shots/projectile.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(EnemyShield);

namespace {

constexpr double smallest = 0.1;  // scale
constexpr double activationTime = 0.8;
constexpr double downDelay = 0.5;

}  // namespace

void EnemyShield::Describe(Type<EnemyShield>& type) {
  type.AddFields<&EnemyShield::shieldSize, &EnemyShield::manualAlert, &EnemyShield::groundStamp>();
  type.AddChildReferences<&EnemyShield::hitWave, &EnemyShield::hitSplash>();
}

// --- Raising the shield

void EnemyShield::Init() {
  constexpr double riseDelay = 0.3;
  circleCollider = Get<CircleCollider>();
  Register();
  if (manualAlert) return;
  physicsStepLimit = Time::LimitPhysicsSteps();
  Invoke(&EnemyShield::EncloseObjects, 0);  // next frame, when all objects of its stage exist
  Invoke(&EnemyShield::RiseSlowly, riseDelay);
}

void EnemyShield::FindGenerators() {
  for (ShieldGenerator* each : World::FindAll<ShieldGenerator>())
    if (each->shieldTransform == &Object()) {
      shieldGenerators.push_back(each);
      each->generatorDisabled.Add(this, &EnemyShield::CheckAvailableGenerators);
    }
}

void EnemyShield::EncloseObjects() {
  constexpr std::uint32_t layers = Layers::Mask(Layer::Default) | Layers::Mask(Layer::holder) |
                                   Layers::Mask(Layer::penetratingProjectile) |
                                   Layers::Mask(Layer::walkingEnemy);
  const double radius = circleCollider->Radius() * shieldSize;
  std::vector<Collider*> buffer(200);
  for (Collider* each : Physics::InCircle(Object().Position(), radius, buffer, {.layers = layers})) {
    circleCollider->Ignore(*each);
    Body* body = manualAlert ? nullptr : each->AttachedBody();
    if (body) inside.push_back(Frozen::Freeze(*body));
  }
  physicsStepLimit.Release();
}

void EnemyShield::ForceAlert() {
  constexpr double quick = 0.2;
  if (isUp) return;
  EncloseObjects();
  Rise(quick, Ease::OutSine);
}

void EnemyShield::RiseSlowly() { Rise(activationTime, Ease::InOutElastic); }

void EnemyShield::Rise(double seconds, Ease ease) {
  isUp = true;
  FindGenerators();
  for (SpriteRenderer* each : Object().GetAllInChildren<SpriteRenderer>()) each->SetEnabled(true);
  SoundManager::PlayOnceAt(Object().Position(), "Shield_Activate"_sound);
  Object().SetLocalScale({smallest, smallest});
  Tween::Scale(Object(), {shieldSize, shieldSize}, seconds).With(ease).Then([this] {
    circleCollider->SetEnabled(isUp);
    CheckAvailableGenerators();  // generators may have been destroyed while it rose
  });
}

// --- Lowering the shield

void EnemyShield::CheckAvailableGenerators() {
  const bool isFed = std::ranges::any_of(
      shieldGenerators, [](const Ref<ShieldGenerator>& each) { return each && each->IsRunning(); });
  if (!isFed) Invoke(&EnemyShield::DisableShield, downDelay);
}

void EnemyShield::DisableShield() {
  if (!std::exchange(isUp, false)) return;
  Unregister();
  circleCollider->SetEnabled(false);
  inside.clear();
  SoundManager::PlayOnceAt(Object().Position(), "Shield_Activate"_sound);
  deactivate.Raise();
  Tween::Scale(Object(), {smallest, smallest}, activationTime).With(Ease::InOutElastic).Then([this] {
    Object().Destroy();
  });
}

// --- Blocking shots and blasts

bool EnemyShield::Covers(Vec2 place) const {
  return isUp && Distance(place, Object().Position()) < circleCollider->WorldRadius();
}

// Shots from inside also pass through the generators.
void EnemyShield::LetShotPass(const SceneObject& shot) {
  EnemyShot::IgnoreCollisions(shot, Object());
  for (const Ref<ShieldGenerator>& each : shieldGenerators)
    if (each) EnemyShot::IgnoreCollisions(shot, each->Object());
}

void EnemyShield::OnPhysicsStep() {
  if (!isUp || !circleCollider->Enabled()) return;
  for (const auto& [shot, place] : Projectile::FindShotsAboutToTouch(*circleCollider)) {
    HitAt(place);
    shot->End();
  }
}

void EnemyShield::OnContact(const Contact& contact) {
  if (!contact.other || contact.other->tag == Tags::Player1 || contact.other->tag == Tags::Fan) return;
  HitAt(contact.other->Position());
  if (auto* shot = contact.other->GetInParents<Projectile>())
    shot->End();  // `Park` wouldn't end the shot, and the level waits until every shot has ended
  else
    CleanUp::Park(*contact.other);
}

void EnemyShield::OnTrigger(const Trigger& trigger) {
  if (isUp && trigger.other && trigger.other->tag == Tags::impact) HealGround();
}

void EnemyShield::HealGround() const {
  constexpr double frame = 2.5;  // size of the stamp for a shield of size 1
  Terrain::ApplyStamp(groundStamp, Object().Position(), Vec2{frame, frame} * shieldSize, 0, StampMode::Heal,
                      Layer::allGround);
}

void EnemyShield::HitAt(Vec2 place) {
  constexpr double pause = 0.3, flash = 0.1, fade = 0.2;
  if (Time::Now() < nextHitEffect) return;
  nextHitEffect = Time::Now() + pause;
  const Vec2 center = Object().Position(), outwards = (place - center).Normalized();
  hitWave->SetAngle(outwards.Angle());
  hitSplash->Object().SetPosition(center + outwards * circleCollider->WorldRadius());
  hitSplash->Object().SetAngle(outwards.Angle());
  hitSplash->Play();
  double delay = 0;
  for (SpriteRenderer* each : hitWave->GetAllInChildren<SpriteRenderer>()) {
    Sequence(this).Wait(delay).Append(Tween::Fade(*each, 1, flash)).Append(Tween::Fade(*each, 0, fade));
    delay += flash / 2;
  }
  SoundManager::PlayOnceAt(place, "Shield_Absorb"_sound);
}

}  // namespace quill
