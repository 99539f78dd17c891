#include "game/play/enemies/enemy_controller.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/level/level_progression.h"

namespace quill {

namespace {

constexpr double lowest = -50;  // below it, an enemy has fallen out of the level
constexpr int burningTicks = 50, poisonTicks = 15, boneFlashes = 10;
constexpr double burningTick = 0.1, poisonTick = 0.3, boneFlash = 0.1;  // seconds
constexpr double poisonSpread = 0.5;

void Colour(const std::vector<Ref<SceneObject>>& parts, const Color& color) {
  for (const Ref<SceneObject>& each : parts)
    if (auto* picture = each ? each->Get<SpriteRenderer>() : nullptr) picture->color = color;
}

}  // namespace

void EnemyController::Describe(Type<EnemyController>& type) {
  type.Field("isOutOfScreen", &EnemyController::isOutOfScreen);
  type.Field("CenterOfBody", &EnemyController::CenterOfBody);
  type.Field("playerDamageMain", &EnemyController::playerDamageMain);
  type.Field("playerDamageSecondary", &EnemyController::playerDamageSecondary);
}

void EnemyController::OnEnable() {
  if (!IsInited) LevelProgression::OnceInitialized(*this, &EnemyController::Activate);
}

// One that is switched off when the level begins comes later, with its stage.
void EnemyController::Activate() {
  if (IsInited || !Object().ActiveInHierarchy()) return;
  Init();
  IsInited = true;
}

void EnemyController::OnPhysicsStep() {
  if (IsInited) EnemyFixedUpdate();
}

void EnemyController::OnFrame() {
  if (IsInited) EnemyUpdate();
}

void EnemyController::OnLateFrame() {
  if (IsInited) EnemyLateUpdate();
}

void EnemyController::EnemyLateUpdate() {
  if (isDead || Object().Position().y >= lowest) return;
  isDead = true;
  enemyDied.Raise();
  Object().Destroy();
}

void EnemyController::Damage(const DamageArgs& args) {
  DamageEnemy(args.Point, args.Point, args.Killer.Get());
}

void EnemyController::Die(Vec2, Vec2, bool, SkeletonType) {}

Routine EnemyController::GetBurningParticles(Parts parts, Ref<SceneObject> burning) {
  isOnFire = true;
  const bool mayGoOut = burning != nullptr;
  for (int i = 0; i < burningTicks; ++i) {
    co_await Seconds(burningTick);
    if (mayGoOut && !(burning && burning->ActiveSelf())) break;
    if (ParticleEmitter* emitter = ParticleEmitter::Instance())
      for (const Ref<SceneObject>& each : parts)
        if (each) emitter->BurnEnemy(each->Position());
  }
  isOnFire = false;
}

Routine EnemyController::GetPoisonParticles(Parts parts) {
  if (isPoisoned) co_return;
  isPoisoned = true;
  for (int i = 0; i < poisonTicks; ++i) {
    if (ParticleEmitter* emitter = ParticleEmitter::Instance())
      for (const Ref<SceneObject>& each : parts)
        if (each) emitter->PoisonEnemy(each->Position() + Random::InsideCircle() * poisonSpread);
    co_await Seconds(poisonTick);
  }
  isPoisoned = false;
}

Routine EnemyController::Skeleton(SkeletonType type, Parts bones, Parts others) {
  Colour(bones, type == SkeletonType::Green ? Color{0, 1, 0, 1} : Color{1, 1, 1, 1});
  for (int i = 0; i < boneFlashes; ++i) {
    const bool show = i % 2 == 0;
    for (const Ref<SceneObject>& each : bones)
      if (each) each->SetActive(show);
    Colour(others, show ? Color{0, 0, 0, 1} : Color{1, 1, 1, 1});
    co_await Seconds(boneFlash);
  }
}

}  // namespace quill
