// The only source of splinters, dust, sparks, smoke and flames in a level, so that hits create no objects.
// Also manages a pool of trails for burnt fragments.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/singleton.h"

namespace quill {

class Body;
class ParticleSystem;
class ScorchController;
class SpriteRenderer;

class ParticleEmitter final : public Component, public Singleton<ParticleEmitter> {
 public:
  static void Describe(Type<ParticleEmitter>& type);

  Ref<ParticleSystem> woodSystem, woodPuffSystem, stoneSystem, stonePuffSystem, metalSystem, metalPuffSystem;
  Ref<ParticleSystem> metal_Spark;
  Ref<ParticleSystem> woodDisintegrationSys, stoneDisintegrationSys, metalDisintegrationSys;
  Ref<ParticleSystem> burnWoodDisintegration, woodBurn, burningSmoke;
  Ref<ParticleSystem> enemyBurn, burningSmokeEnemy, enemyPoison_1, extinguishFire;
  Ref<ParticleSystem> smokePuff1, smokePuff2, smokePuff3;
  Ref<ParticleSystem> groundDig, groundDust, concreteDig, concreteDust;
  Ref<SceneObject> particlePool;                      // parent of the fire and smoke trails
  int quantityToPool = 1;                             // copies of each trail template
  std::vector<TemplateName> fireScorch, smokeScorch;  // trail templates

  // --- Effects. They do nothing if there is no emitter.
  // Splinters fly apart with a random speed of up to `speed` on each axis.
  static void WoodHit(Vec2 position, int count, double speed);
  static void StoneHit(Vec2 position, int count, double speed);
  static void MetalHit(Vec2 position, int count, double speed);
  static void WoodBurst(Vec2 position, int count);
  static void StoneBurst(Vec2 position, int count);
  static void MetalBurst(Vec2 position, int count);
  static void SmokeCluster(Vec2 position);
  static void GetMetalSparks(Vec2 position);

  // The last particles of a dissolving piece.
  static void WoodDisintegration(Vec2 position);
  static void StoneDisintegration(Vec2 position);
  static void MetalDisintegration(Vec2 position);
  static void DefaultDisintegration(Vec2 position);

  static void BurnWood(SpriteRenderer* burning);
  static void BurnEnemy(Vec2 position);
  static void PoisonEnemy(Vec2 position);
  static void GroundDig(Vec2 position, int count);
  static void ConcreteDig(Vec2 position, int count);
  static void ExtinguishFire(Vec2 position);

  // Lets a free trail follow the body, or `object` if `body` is null. Does nothing if no trail is free.
  static void GetFireOrSmokeScorch(Body* body, SceneObject* object);
  static void GetSmokeOrFireScorch(Body* body, SceneObject* object);
  static void GetRandomScorch(Body* body, SceneObject* object);

  // Dust that matches the ground that was hit.
  static void GetGroundParticle(const SceneObject& ground, Vec2 position, double angle);
  static void GetParticle(const TemplateName& particle, Vec2 position, double angle);

  void OnStart() override;

 private:
  struct Trails {
    std::vector<Ref<ScorchController>> all;
    std::size_t next = 0;
  };
  void Fill(Trails& trails, const std::vector<TemplateName>& templates);
  static bool AddTrailBehind(Trails ParticleEmitter::*which, Body* body, SceneObject* object);
  Routine EmitSmoke(Vec2 position);

  Trails fires, smokes;
};

}  // namespace quill
