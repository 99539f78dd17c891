// The level's one source of splinters, dust, sparks, smoke and flames: nobody creates objects for a hit. It
// also lends out trails for burnt pieces.
#pragma once

#include <vector>

#include "engine/assets/names.h"
#include "engine/object/singleton.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"

namespace quill {

class Body;
class ScorchController;

class ParticleEmitter final : public Component, public FoundInScene<ParticleEmitter> {
 public:
  static void Describe(Type<ParticleEmitter>& type);

  Ref<ParticleSystem> woodSystem, woodPuffSystem, stoneSystem, stonePuffSystem, metalSystem, metalPuffSystem;
  Ref<ParticleSystem> metal_Spark;
  Ref<ParticleSystem> woodDisintegrationSys, stoneDisintegrationSys, metalDisintegrationSys;
  Ref<ParticleSystem> burnWoodDisintegration, woodBurn, burningSmoke;
  Ref<ParticleSystem> enemyBurn, burningSmokeEnemy, enemyPoison_1, extinguishFire;
  Ref<ParticleSystem> smokePuff1, smokePuff2, smokePuff3;
  Ref<ParticleSystem> groundDig, groundDust, concreteDig, concreteDust;
  Ref<SceneObject> particlePool;                      // holds the trails
  int quantityToPool = 1;                             // copies of each trail
  std::vector<TemplateName> fireScorch, smokeScorch;  // their templates

  // Splinters fly apart with up to the given speed on either axis.
  void WoodHit(Vec2 position, int count, double speed);
  void StoneHit(Vec2 position, int count, double speed);
  void MetalHit(Vec2 position, int count, double speed);
  void WoodBurst(Vec2 position, int count);
  void StoneBurst(Vec2 position, int count);
  void MetalBurst(Vec2 position, int count);
  void SmokeCluster(Vec2 position);
  void GetMetalSparks(Vec2 position);

  // The last crumbs of a dissolving piece.
  void WoodDisintegration(Vec2 position);
  void StoneDisintegration(Vec2 position);
  void MetalDisintegration(Vec2 position);
  void DefaultDisintegration(Vec2 position);

  void BurnWood(SpriteRenderer* burning);
  void BurnEnemy(Vec2 position);
  void PoisonEnemy(Vec2 position);
  void GroundDig(Vec2 position, int count);
  void ConcreteDig(Vec2 position, int count);
  void ExtinguishFire(Vec2 position) { Start(&ParticleEmitter::EmitSmoke, position); }

  // A trail that follows the body, or else the object. Nothing happens while all are in use.
  void GetFireOrSmokeScorch(Body* body, SceneObject* object);
  void GetSmokeOrFireScorch(Body* body, SceneObject* object);
  void GetRandomScorch(Body* body, SceneObject* object);

  // The dust of the ground that was hit.
  static void GetGroundParticle(const SceneObject& ground, Vec2 position, double angle);
  static void GetParticle(const TemplateName& particle, Vec2 position, double angle);

  void OnStart() override;

 private:
  struct Trails {
    std::vector<Ref<ScorchController>> all;
    std::size_t next = 0;
  };
  void Fill(Trails& trails, const std::vector<TemplateName>& templates);
  static bool Lend(Trails& trails, Body* body, SceneObject* object);
  Routine EmitSmoke(Vec2 position);

  Trails fires, smokes;
};

}  // namespace quill
