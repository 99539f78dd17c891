#include "game/play/effects/particle_emitter.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/effects/ground_dust.h"
#include "game/play/effects/scorch_controller.h"

namespace quill {

COMPONENT(ParticleEmitter);

namespace {

constexpr double smallestSprite = 0.0001;  // in square units
const TemplateName earthDust = "GroundParticle1"_template;

using Emitter = ParticleEmitter;
using Kind = Ref<ParticleSystem> ParticleEmitter::*;

ParticleSystem* Find(Kind kind) {
  const ParticleEmitter* emitter = ParticleEmitter::Instance();
  return emitter ? (emitter->*kind).Get() : nullptr;
}

void Emit(Kind kind, Vec2 position, int count, bool withShape = true) {
  if (ParticleSystem* system = Find(kind)) system->EmitAt(position, count, withShape);
}

void EmitSplinters(Kind kind, Vec2 position, int count, double speed) {
  ParticleSystem* system = Find(kind);
  if (!system) return;
  for (int i = 0; i < count; ++i)
    system->EmitAt(position,
                   Vec2{Random::cosmetic.Range(-speed, speed), Random::cosmetic.Range(-speed, speed)});
}

bool HasArea(const SpriteRenderer& renderer) {
  const Vec2 size = renderer.Bounds().Size();
  return size.x * size.y >= smallestSprite;
}

}  // namespace

void ParticleEmitter::Describe(Type<ParticleEmitter>& type) {
  type.AddFields<
      &ParticleEmitter::woodSystem, &ParticleEmitter::woodPuffSystem, &ParticleEmitter::stoneSystem,
      &ParticleEmitter::stonePuffSystem, &ParticleEmitter::metalSystem, &ParticleEmitter::metalPuffSystem,
      &ParticleEmitter::metal_Spark, &ParticleEmitter::woodDisintegrationSys,
      &ParticleEmitter::stoneDisintegrationSys, &ParticleEmitter::metalDisintegrationSys,
      &ParticleEmitter::burnWoodDisintegration, &ParticleEmitter::woodBurn, &ParticleEmitter::burningSmoke,
      &ParticleEmitter::enemyBurn, &ParticleEmitter::burningSmokeEnemy, &ParticleEmitter::enemyPoison_1,
      &ParticleEmitter::extinguishFire, &ParticleEmitter::smokePuff1, &ParticleEmitter::smokePuff2,
      &ParticleEmitter::smokePuff3, &ParticleEmitter::groundDig, &ParticleEmitter::groundDust,
      &ParticleEmitter::concreteDig, &ParticleEmitter::concreteDust, &ParticleEmitter::particlePool,
      &ParticleEmitter::quantityToPool, &ParticleEmitter::fireScorch, &ParticleEmitter::smokeScorch>();
}

void ParticleEmitter::OnStart() {
  Assets::Template(earthDust);  // loads it before the first hit
  Fill(fires, fireScorch);
  Fill(smokes, smokeScorch);
  for (const auto& each : {woodBurn, burningSmoke, burnWoodDisintegration, enemyBurn, burningSmokeEnemy})
    if (each) each->localScale = true;
}

void ParticleEmitter::WoodHit(Vec2 position, int count, double speed) {
  Emit(&Emitter::woodPuffSystem, position, 2, false);
  EmitSplinters(&Emitter::woodSystem, position, count, speed);
}
void ParticleEmitter::StoneHit(Vec2 position, int count, double speed) {
  Emit(&Emitter::stonePuffSystem, position, 4, false);
  EmitSplinters(&Emitter::stoneSystem, position, count, speed);
}
void ParticleEmitter::MetalHit(Vec2 position, int count, double speed) {
  Emit(&Emitter::metalPuffSystem, position, 2, false);
  EmitSplinters(&Emitter::metalSystem, position, count, speed);
}
void ParticleEmitter::WoodBurst(Vec2 position, int count) {
  Emit(&Emitter::woodSystem, position, count);
  Emit(&Emitter::woodPuffSystem, position, 2);
}
void ParticleEmitter::StoneBurst(Vec2 position, int count) {
  Emit(&Emitter::stoneSystem, position, count);
  Emit(&Emitter::stonePuffSystem, position, 2);
}
void ParticleEmitter::MetalBurst(Vec2 position, int count) {
  Emit(&Emitter::metalSystem, position, count);
  Emit(&Emitter::metalPuffSystem, position, 2);
}

void ParticleEmitter::SmokeCluster(Vec2 position) {
  const int count = Random::cosmetic.Range(10, 15);
  constexpr Kind puffs[] = {&Emitter::smokePuff1, &Emitter::smokePuff2, &Emitter::smokePuff3};
  Emit(puffs[Random::cosmetic.Range(0, 3)], position, count, false);
}

void ParticleEmitter::GetMetalSparks(Vec2 position) { Emit(&Emitter::metal_Spark, position, 9); }
void ParticleEmitter::WoodDisintegration(Vec2 position) {
  Emit(&Emitter::woodDisintegrationSys, position, 4);
}
void ParticleEmitter::StoneDisintegration(Vec2 position) {
  Emit(&Emitter::stoneDisintegrationSys, position, 4);
}
void ParticleEmitter::MetalDisintegration(Vec2 position) {
  Emit(&Emitter::metalDisintegrationSys, position, 4);
}

// Shares its particle system with BurnWood, which makes the system emit from the burning sprite. Once that
// sprite is gone, there is nothing to emit from.
void ParticleEmitter::DefaultDisintegration(Vec2 position) {
  const ParticleSystem* system = Find(&Emitter::burnWoodDisintegration);
  if (!system) return;
  const auto& sprite = system->shapeSprite;
  if (system->shape == EmissionShape::Sprite && (!sprite || !HasArea(*sprite))) return;
  Emit(&Emitter::burnWoodDisintegration, position, 4);
}

void ParticleEmitter::BurnWood(SpriteRenderer* burning) {
  if (!burning || !burning->sprite || !HasArea(*burning)) return;
  constexpr std::pair<Kind, int> parts[] = {
      {&Emitter::woodBurn, 7}, {&Emitter::burningSmoke, 3}, {&Emitter::burnWoodDisintegration, 4}};
  for (const auto& [kind, count] : parts) {
    ParticleSystem* system = Find(kind);
    if (!system) continue;
    system->shape = EmissionShape::Sprite;
    system->shapeSprite = burning;
    system->Emit(count);
  }
}

void ParticleEmitter::BurnEnemy(Vec2 position) {
  Emit(&Emitter::enemyBurn, position, 2);
  Emit(&Emitter::burningSmokeEnemy, position, 1);
}
void ParticleEmitter::PoisonEnemy(Vec2 position) { Emit(&Emitter::enemyPoison_1, position, 1); }
void ParticleEmitter::GroundDig(Vec2 position, int count) {
  Emit(&Emitter::groundDig, position, count);
  Emit(&Emitter::groundDust, position, 4);
}
void ParticleEmitter::ConcreteDig(Vec2 position, int count) {
  Emit(&Emitter::concreteDig, position, count);
  Emit(&Emitter::concreteDust, position, 4);
}

void ParticleEmitter::ExtinguishFire(Vec2 position) {
  if (ParticleEmitter* emitter = Instance()) emitter->Start(&ParticleEmitter::EmitSmoke, position);
}

Routine ParticleEmitter::EmitSmoke(Vec2 position) {
  for (int i = 0; i < 5; ++i) {
    Emit(&Emitter::extinguishFire, position, 2, false);
    co_await Seconds(0.1);
  }
}

// --- Trails

void ParticleEmitter::Fill(Trails& trails, const std::vector<TemplateName>& templates) {
  for (int i = 0; i < quantityToPool; ++i)
    for (const TemplateName& address : templates)
      if (SceneObject* made = Assets::Instantiate(address, {.parent = particlePool.Get()}))
        if (auto* trail = made->Get<ScorchController>()) trails.all.push_back(trail);
}

bool ParticleEmitter::AddTrailBehind(Trails ParticleEmitter::*which, Body* body, SceneObject* object) {
  if (!Instance()) return false;
  Trails& trails = Instance()->*which;
  for (std::size_t i = 0; i < trails.all.size(); ++i) {
    const Ref<ScorchController>& trail = trails.all[trails.next++ % trails.all.size()];
    if (!trail || !trail->IsFree()) continue;
    trail->Follow(body, object);
    return true;
  }
  return false;
}

void ParticleEmitter::GetFireOrSmokeScorch(Body* body, SceneObject* object) {
  if (!AddTrailBehind(&Emitter::fires, body, object)) AddTrailBehind(&Emitter::smokes, body, object);
}
void ParticleEmitter::GetSmokeOrFireScorch(Body* body, SceneObject* object) {
  if (!AddTrailBehind(&Emitter::smokes, body, object)) AddTrailBehind(&Emitter::fires, body, object);
}
void ParticleEmitter::GetRandomScorch(Body* body, SceneObject* object) {
  if (Random::cosmetic.Range(0, 2) == 0)
    GetSmokeOrFireScorch(body, object);
  else
    GetFireOrSmokeScorch(body, object);
}

// --- Ground

void ParticleEmitter::GetGroundParticle(const SceneObject& ground, Vec2 position, double angle) {
  const auto* dust = ground.GetInParents<GroundDust>();
  GetParticle(dust ? dust->particle : earthDust, position, angle);
}

void ParticleEmitter::GetParticle(const TemplateName& particle, Vec2 position, double angle) {
  if (const Template* found = Assets::Template(particle))
    Instantiate(*found, {.position = position, .angle = found->Prototype().LocalAngle() + angle});
}

}  // namespace quill
