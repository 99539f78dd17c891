// A barrel of gunpowder. Hits set it off at once; hard impacts, fire and nearby blasts light it, and it
// explodes a moment later.
#pragma once

#include <string_view>

#include "engine/render/sprite.h"
#include "game/play/hits/damage_args.h"
#include "game/play/hits/explosion.h"

namespace quill {

class Body;
class SpriteRenderer;

class ExplosiveBarrel final : public Component, public IDamageable, public Explosion {
 public:
  ExplosiveBarrel();
  static void Describe(Type<ExplosiveBarrel>& type);

  // Objects whose names start with this don't light a barrel when they hit it. Loose bones get such names.
  static constexpr std::string_view harmlessPrefix = "Bow";

  double sensitivity = 1;             // with a higher value, weaker impacts light the barrel
  const Sprite* litSprite = nullptr;  // alternates with the usual sprite once the barrel is lit

  void TriggerExplosion();      // explodes after a moment
  void Explode();               // explodes at once
  void RandomVisualExposion();  // explodes later and harmlessly, because the nuke has done the damage
  void BurnBarrel();
  HitResult Damage(const DamageArgs& hit) override;

  void OnCreate() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;
  void OnParticleHit(SceneObject& flames) override;

 private:
  Vec2 Middle() const;
  Routine Flash();
  Routine Burn();
  void ExplodeVisually();

  Ref<SpriteRenderer> spriteRend;
  Ref<Body> rb;
  bool hasExploded = false;
  bool isTriggered = false;
  bool isOnFire = false;
};

}  // namespace quill
