#include "game/play/hits/explosion.h"

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/queries.h"
#include "engine/terrain/destructible_sprite.h"
#include "engine/terrain/terrain.h"
#include "game/base/layer.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/hits/alert.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/hits/destruction_radius.h"
#include "game/play/hits/killer_radius.h"
#include "game/play/hits/shown_radii.h"
#include "game/play/view/camera_controller.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

namespace {

TemplateName TemplateOf(DestructionType type) {
  return type == DestructionType::ConeShaped ? "ConeDestructionRadius"_template
                                             : "DestructionRadius"_template;
}

void ThrowUpDirt(Vec2 center) {
  constexpr double depth = 1;  // how far above the ground a blast still throws up dirt
  constexpr int clods = 16;
  const Collider* ground =
      Physics::FirstInCircle(center, depth, {.layers = Layer::allGround, .triggers = false});
  if (!ground || !ground->Object().Get<DestructibleSprite>()) return;
  if (ground->Object().Layer() == Layer::Concrete)
    ParticleEmitter::ConcreteDig(center, clods);
  else
    ParticleEmitter::GroundDig(center, clods);
}

}  // namespace

void Explosion::Describe(Type<Explosion>& type) {
  type.AddFields<&Explosion::killerType, &Explosion::bossDamage, &Explosion::playerDamage,
                 &Explosion::_customData, &Explosion::destructionType, &Explosion::destructionRadius,
                 &Explosion::scorchType, &Explosion::groundStamp, &Explosion::groundHoleSize,
                 &Explosion::metalHoleSize, &Explosion::penetrateConcrete, &Explosion::concreteModifier,
                 &Explosion::killerRadius, &Explosion::blastRadius, &Explosion::blastForce,
                 &Explosion::blastLifetime, &Explosion::explosionObj, &Explosion::animationSize,
                 &Explosion::shake, &Explosion::shakeTime, &Explosion::audioType>();
}

void Explosion::Burst(Vec2 center, Vec2 contact, double angle) const {
  BlastController::Spawn(center, blastRadius, blastForce, blastLifetime);
  ShowVisualEffect(center);
  if (SceneObject* made =
          Assets::Instantiate(TemplateOf(destructionType), {.position = contact, .angle = angle})) {
    made->Get<DestructionRadius>()->Setup({destructionType, destructionRadius, scorchType});
    made->SetActive(true);
  }
  if (SceneObject* made = Assets::Instantiate("KillerRadius"_template, {.position = center})) {
    made->Get<KillerRadius>()->Setup(killerRadius, {.Type = killerType,
                                                    .BossDamage = bossDamage,
                                                    .PlayerDamage = playerDamage,
                                                    .Attacker = attacker,
                                                    .CustomData = _customData});
    made->SetActive(true);
  }
  DamageGround(contact);
  SoundManager::PlayOnceAt(center, audioType);
  AlertEnemies(center);
  DrawDebugRadii(center);
}

void Explosion::DrawDebugRadii(Vec2 center) const {
  constexpr double seconds = 1.5;
  ShownRadii::ShowRadius(center, {1, 1, 1, 1}, blastRadius, seconds);
  ShownRadii::ShowRadius(center, {1, 0.2, 0.2, 1}, killerRadius, seconds);
  ShownRadii::ShowRadius(center, {1, 0.75, 0.2, 1}, destructionRadius, seconds);
}

void Explosion::ShowVisualEffect(Vec2 center) const {
  SceneObject* effect = Assets::Instantiate(explosionObj, {.position = center});
  if (!effect) return;
  effect->SetLocalScale({animationSize, animationSize});
  effect->SetActive(true);
  CameraController::ShakeCamera(shake, shakeTime);
}

void Explosion::DamageGround(Vec2 center) const {
  ThrowUpDirt(center);
  const auto cut = [&](double size, int layer) {
    Terrain::ApplyStamp(groundStamp, center, {size, size}, Random::Range(0.0, 90.0), StampMode::Cut,
                        Layers::Mask(layer));
  };
  cut(penetrateConcrete ? groundHoleSize : groundHoleSize * concreteModifier, Layer::Concrete);
  cut(groundHoleSize, Layer::Ground);
  Terrain::ApplyStamp(groundStamp, center, {metalHoleSize, metalHoleSize}, 0, StampMode::Cut,
                      Layers::Mask(Layer::Default));
}

void Explosion::Boost(double percent) {
  const double share = percent / 100;
  for (double* each : {&destructionRadius, &killerRadius, &blastRadius, &animationSize, &metalHoleSize})
    *each += *each * share;
  groundHoleSize += static_cast<int>(groundHoleSize * share);
}

}  // namespace quill
