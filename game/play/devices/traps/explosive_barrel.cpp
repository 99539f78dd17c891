#include "game/play/devices/traps/explosive_barrel.h"

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/sprite_renderer.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/hits/shelter.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(ExplosiveBarrel);

namespace {

// An impact lights the barrel if its speed and its momentum both exceed these values.
constexpr double lightingSpeed = 10, lightingMomentum = 125;
constexpr double fuseTime = 1.5;

}  // namespace

ExplosiveBarrel::ExplosiveBarrel() {
  killerType = KillerType::Barrel;
  destructionRadius = 4;
  killerRadius = 4;
  blastRadius = 6;
  blastForce = 700;
  blastLifetime = 0.13;
  animationSize = 1.5;
  concreteModifier = 0.7;
  audioType = "Barrel_Explosion"_sound;
}

void ExplosiveBarrel::Describe(Type<ExplosiveBarrel>& type) {
  type.InheritFrom<Explosion>();
  type.AddFields<&ExplosiveBarrel::sensitivity, &ExplosiveBarrel::litSprite>();
}

void ExplosiveBarrel::OnCreate() {
  spriteRend = Get<SpriteRenderer>();
  rb = Get<Body>();
}

void ExplosiveBarrel::OnContact(const Contact& contact) {
  const Body* other = contact.otherBody.Get();
  if (isTriggered || !other || contact.speed <= lightingSpeed / sensitivity ||
      contact.speed * other->Mass() <= lightingMomentum / sensitivity ||
      other->Object().name.starts_with(harmlessPrefix))
    return;
  TriggerExplosion();
}

void ExplosiveBarrel::OnTrigger(const Trigger& trigger) {
  if (isTriggered || !trigger.other) return;
  const SceneObject& other = *trigger.other;
  const bool isInBlast = other.tag == Tags::impact && !Shelter::Protects(Middle(), other.Position());
  if (isInBlast || other.tag == Tags::Arrow) TriggerExplosion();
}

void ExplosiveBarrel::OnParticleHit(SceneObject& flames) {
  if (!Shelter::Protects(Middle(), flames.Position())) BurnBarrel();
}

void ExplosiveBarrel::TriggerExplosion() {
  if (hasExploded || std::exchange(isTriggered, true)) return;
  Start(&ExplosiveBarrel::Flash);
  Invoke(&ExplosiveBarrel::Explode, fuseTime);
}

void ExplosiveBarrel::RandomVisualExposion() {
  constexpr double heavier = 4;
  if (hasExploded) return;
  isTriggered = true;
  Start(&ExplosiveBarrel::Flash);
  if (rb) rb->SetMass(heavier);
  Invoke(&ExplosiveBarrel::ExplodeVisually, Random::Range(0.9, 2.1));
}

void ExplosiveBarrel::BurnBarrel() {
  if (!std::exchange(isOnFire, true)) Start(&ExplosiveBarrel::Burn);
}

// Flashes faster and faster until the barrel explodes.
Routine ExplosiveBarrel::Flash() {
  if (!spriteRend || !litSprite) co_return;
  const Sprite* const looks[] = {spriteRend->sprite, litSprite};
  bool isLit = false;
  const std::pair<int, double> rounds[] = {{4, 0.2}, {4, 0.1}, {6, 0.05}};
  for (const auto& [times, pause] : rounds)
    for (int i = 0; i < times; ++i) {
      co_await Seconds(pause);
      isLit = !isLit;
      spriteRend->sprite = looks[isLit];
    }
}

Routine ExplosiveBarrel::Burn() {
  for (int i = 0; i < 10; ++i) {
    co_await Seconds(0.2);
    ParticleEmitter::BurnWood(spriteRend.Get());
  }
  Explode();
}

Vec2 ExplosiveBarrel::Middle() const { return rb ? rb->WorldMassCenter() : Object().Position(); }

void ExplosiveBarrel::Explode() {
  if (std::exchange(hasExploded, true)) return;
  const Vec2 middle = Middle();
  // Deactivated first, so that its own blast doesn't hit it.
  Object().SetActive(false);
  Assets::Instantiate("BarrelWreck"_template, {.position = middle});
  Burst(middle);
}

// Ignores hits from outside a shield that covers the barrel's middle, because its lid may stick out.
HitResult ExplosiveBarrel::Damage(const DamageArgs& hit) {
  const bool isKeptOut = hit.From != Vec2() && Shelter::Protects(Middle(), hit.From);
  if (hasExploded || isKeptOut) return HitResult::Ignored;
  if (hit.Type == KillerType::Nuke)
    RandomVisualExposion();
  else if (hit.DoesNoDamage())
    TriggerExplosion();
  else
    Explode();
  return HitResult::FliesOn;
}

void ExplosiveBarrel::ExplodeVisually() {
  if (std::exchange(hasExploded, true)) return;
  const Vec2 middle = Middle();
  Object().SetActive(false);
  BlastController::Spawn(middle, blastRadius, blastForce, blastLifetime);
  Assets::Instantiate("BarrelWreck"_template, {.position = middle});
  ShowVisualEffect(middle);
  DamageGround(middle);
  SoundManager::PlayOnceAt(middle, audioType);
}

}  // namespace quill
