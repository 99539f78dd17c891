#include "game/play/devices/power/power_generator.h"

#include <cmath>

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/wreck.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PowerGenerator);

void PowerGenerator::Init() { initialPosition = Object().Position(); }

void PowerGenerator::OnFrame() {
  constexpr double tolerance = 1;  // units by which the generator may be pushed in either direction
  if (!IsInited || isBroken) return;
  const Vec2 offset = Object().Position() - initialPosition;
  if (std::abs(offset.x) > tolerance || std::abs(offset.y) > tolerance) BreakGenerator();
}

HitResult PowerGenerator::Damage(const DamageArgs& hit) {
  if (isBroken || !hit.BreaksDevices()) return HitResult::Ignored;
  BreakGenerator();
  return HitResult::Stopped;
}

void PowerGenerator::BreakGenerator() {
  generatorBroken.Raise();
  SoundManager::PlayOnceAt(Object().Position(), "Generator_Explosion"_sound);
  if (std::exchange(isBroken, true)) return;
  if (auto* anim = Get<Animator>()) anim->SetEnabled(false);
  if (auto* light = GetInChildren<ParticleSystem>()) light->Object().SetActive(false);
  FadeAway();
  FlyApart();
}

void PowerGenerator::FlyApart() {
  constexpr double lift = 14;
  const Vec2 middle = Object().Position();
  for (Body* part : Object().GetAllInChildren<Body>(true)) {
    if (&part->Object() == &Object()) continue;
    if (auto* solid = part->Get<Collider>()) solid->Ignore(*Get<Collider>());
    const Vec2 away = (part->Object().Position() - middle).Normalized();
    Wreck{.push = away * lift, .spin = 540, .scorch = ScorchType::Smoke, .crumbles = false}.Release(
        part->Object());
  }
}

void PowerGenerator::FadeAway() {
  constexpr double fadeTime = 2;
  const double delay = Random::Range(2.0, 4.0);
  for (SpriteRenderer* each : Object().GetAllInChildren<SpriteRenderer>())
    Explodable::DissolveParticleWithShader(each->Object(), delay, delay, fadeTime, true);
  Object().Destroy(delay + fadeTime);
}

}  // namespace quill
