// A barrel of black powder: a hard knock or a spark lights it, and it goes off a moment later.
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

  // What has a name that begins so only rattles against it: bones.
  static constexpr std::string_view rattling = "Bow";

  double sensitivity = 1;             // the higher, the weaker a knock will do
  const Sprite* litSprite = nullptr;  // while it flashes

  void TriggerExplosion();      // in a moment
  void Explode();               // at once
  void RandomVisualExposion();  // soon, without harm: a greater blast has done that already
  void BurnBarrel();
  HitAnswer Damage(const DamageArgs& hit) override;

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
