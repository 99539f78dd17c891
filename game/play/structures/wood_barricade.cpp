#include "game/play/structures/wood_barricade.h"

#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/play/effects/clean_up.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/hits/alert.h"
#include "game/play/structures/explodable.h"

namespace quill {

COMPONENT(WoodBarricade);

void WoodBarricade::Describe(Type<WoodBarricade>& type) {
  type.AddFields<&WoodBarricade::ignoreDamageFromCollisions>();
}

void WoodBarricade::TearHole(Vec2 position, double radius, const DamageArgs& blast) {
  explodable->ExplodeAtPosition(position, radius, true, blast.Blast->Scorch);
}

void WoodBarricade::BurnWood() {
  if (std::exchange(isOnFire, true)) return;
  AlertEnemies(Object().Position());
  if (!Get<SpriteRenderer>()) return;
  if (explodable) explodable->isBurnt = true;
  burning = Start(&WoodBarricade::Burn);
  BlackenAndDissolve();
}

Routine WoodBarricade::Burn() {
  for (int i = 0; i < 25; ++i) {
    co_await Seconds(0.2);
    ParticleEmitter::BurnWood(Get<SpriteRenderer>());
  }
}

void WoodBarricade::BlackenAndDissolve() {
  constexpr double seconds = 7, tooThin = 0.4;
  constexpr float pauseAfterBurnt = 0.05f;
  // Attached objects burn too.
  std::vector<Ref<SpriteRenderer>> pictures;
  for (SpriteRenderer* each : Object().GetAllInChildren<SpriteRenderer>()) pictures.emplace_back(each);
  for (const Ref<SpriteRenderer>& each : pictures) each->material.shader = Shader::Dissolve;
  Tween::Value(this, 1, 0, seconds,
               [this, pictures](double left) {
                 const auto light = static_cast<float>(left);
                 for (const Ref<SpriteRenderer>& each : pictures) {
                   if (!each) continue;
                   each->color = {light, light, light, 1};
                   each->material.amount = light;
                 }
                 if (Collider* collider = left < tooThin ? Get<Collider>() : nullptr)
                   collider->SetEnabled(false);
               })
      .With(Ease::Linear)
      .Then([this] {
        CleanUp::AtStageChange(Object(), {}, pauseAfterBurnt);
        Object().SetActive(false);
      });
}

}  // namespace quill
