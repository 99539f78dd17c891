#include "game/play/effects/particle_emitter.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/play/effects/ground_dust.h"
#include "game/play/effects/scorch_controller.h"

namespace quill {

COMPONENT(ParticleEmitter);

namespace {

constexpr double smallestSprite = 0.0001;  // in square units
const TemplateName earthDust = "GroundParticle1"_template_template;

void Emit(const Ref<ParticleSystem>& system, Vec2 position, int count, bool withShape = true) {
  if (system) system->EmitAt(position, count, withShape);
}

void Splinter(const Ref<ParticleSystem>& system, Vec2 position, int count, double speed) {
  if (!system) return;
  for (int i = 0; i < count; ++i)
    system->EmitAt(position, Vec2{Random::looks.Range(-speed, speed), Random::looks.Range(-speed, speed)});
}

bool HasArea(const SpriteRenderer& renderer) {
  const Vec2 size = renderer.Bounds().Size();
  return size.x * size.y >= smallestSprite;
}

}  // namespace

void ParticleEmitter::Describe(Type<ParticleEmitter>& type) {
  type.Fields<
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
  Assets::Template(earthDust);  // read before the first hit
  Fill(fires, fireScorch);
  Fill(smokes, smokeScorch);
  for (const auto& each : {woodBurn, burningSmoke, burnWoodDisintegration, enemyBurn, burningSmokeEnemy})
    if (each) each->localScale = true;
}

void ParticleEmitter::WoodHit(Vec2 position, int count, double speed) {
  Emit(woodPuffSystem, position, 2, false);
  Splinter(woodSystem, position, count, speed);
}
void ParticleEmitter::StoneHit(Vec2 position, int count, double speed) {
  Emit(stonePuffSystem, position, 4, false);
  Splinter(stoneSystem, position, count, speed);
}
void ParticleEmitter::MetalHit(Vec2 position, int count, double speed) {
  Emit(metalPuffSystem, position, 2, false);
  Splinter(metalSystem, position, count, speed);
}
void ParticleEmitter::WoodBurst(Vec2 position, int count) {
  Emit(woodSystem, position, count);
  Emit(woodPuffSystem, position, 2);
}
void ParticleEmitter::StoneBurst(Vec2 position, int count) {
  Emit(stoneSystem, position, count);
  Emit(stonePuffSystem, position, 2);
}
void ParticleEmitter::MetalBurst(Vec2 position, int count) {
  Emit(metalSystem, position, count);
  Emit(metalPuffSystem, position, 2);
}

void ParticleEmitter::SmokeCluster(Vec2 position) {
  const int count = Random::looks.Range(10, 15);
  const Ref<ParticleSystem> puffs[] = {smokePuff1, smokePuff2, smokePuff3};
  Emit(puffs[Random::looks.Range(0, 3)], position, count, false);
}

void ParticleEmitter::GetMetalSparks(Vec2 position) { Emit(metal_Spark, position, 9); }
void ParticleEmitter::WoodDisintegration(Vec2 position) { Emit(woodDisintegrationSys, position, 4); }
void ParticleEmitter::StoneDisintegration(Vec2 position) { Emit(stoneDisintegrationSys, position, 4); }
void ParticleEmitter::MetalDisintegration(Vec2 position) { Emit(metalDisintegrationSys, position, 4); }

// Shares its system with burning sprites: without the last of them it has no shape to start from.
void ParticleEmitter::DefaultDisintegration(Vec2 position) {
  if (!burnWoodDisintegration) return;
  const auto& sprite = burnWoodDisintegration->shapeSprite;
  if (burnWoodDisintegration->shape == EmissionShape::Sprite && (!sprite || !HasArea(*sprite))) return;
  Emit(burnWoodDisintegration, position, 4);
}

void ParticleEmitter::BurnWood(SpriteRenderer* burning) {
  if (!burning || !burning->sprite || !HasArea(*burning)) return;
  const std::pair<Ref<ParticleSystem>, int> systems[] = {
      {woodBurn, 7}, {burningSmoke, 3}, {burnWoodDisintegration, 4}};
  for (const auto& [system, count] : systems) {
    if (!system) continue;
    system->shape = EmissionShape::Sprite;
    system->shapeSprite = burning;
    system->Emit(count);
  }
}

void ParticleEmitter::BurnEnemy(Vec2 position) {
  Emit(enemyBurn, position, 2);
  Emit(burningSmokeEnemy, position, 1);
}
void ParticleEmitter::PoisonEnemy(Vec2 position) { Emit(enemyPoison_1, position, 1); }
void ParticleEmitter::GroundDig(Vec2 position, int count) {
  Emit(groundDig, position, count);
  Emit(groundDust, position, 4);
}
void ParticleEmitter::ConcreteDig(Vec2 position, int count) {
  Emit(concreteDig, position, count);
  Emit(concreteDust, position, 4);
}

Routine ParticleEmitter::EmitSmoke(Vec2 position) {
  for (int i = 0; i < 5; ++i) {
    Emit(extinguishFire, position, 2, false);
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

bool ParticleEmitter::Lend(Trails& trails, Body* body, SceneObject* object) {
  for (std::size_t i = 0; i < trails.all.size(); ++i) {
    const Ref<ScorchController>& trail = trails.all[trails.next++ % trails.all.size()];
    if (!trail || !trail->IsFree()) continue;
    trail->Follow(body, object);
    return true;
  }
  return false;
}

void ParticleEmitter::GetFireOrSmokeScorch(Body* body, SceneObject* object) {
  if (!Lend(fires, body, object)) Lend(smokes, body, object);
}
void ParticleEmitter::GetSmokeOrFireScorch(Body* body, SceneObject* object) {
  if (!Lend(smokes, body, object)) Lend(fires, body, object);
}
void ParticleEmitter::GetRandomScorch(Body* body, SceneObject* object) {
  if (Random::looks.Range(0, 2) == 0)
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
