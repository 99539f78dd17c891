// A bubble-shaped shield over a group of enemies. While one of its generators runs, it blocks shots and
// blasts from outside. Nothing inside can move; even objects in midair stay where they are.
#pragma once

#include <vector>

#include "engine/object/ref_counted_flag.h"
#include "engine/object/type.h"
#include "engine/physics/body.h"
#include "engine/terrain/stamp_shape.h"
#include "engine/tween/tween.h"
#include "game/play/hits/shelter.h"
#include "game/play/level/starts_with_level.h"

namespace quill {

class CircleCollider;
class ParticleSystem;
class ShieldGenerator;

class EnemyShield final : public StartsWithLevel, public Shelter {
 public:
  static void Describe(Type<EnemyShield>& type);

  double shieldSize = 5;
  bool manualAlert = false;  // rises on `ForceAlert`, and lets objects inside move

  Event<> deactivate;  // raised when the shield goes down

  void ForceAlert();
  bool Covers(Vec2 place) const override;
  void HitAt(Vec2 place) override;
  void LetShotPass(const SceneObject& shot) override;

  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  void Init() override;
  void FindGenerators();
  void CheckAvailableGenerators();
  void EncloseObjects();
  void Rise(double seconds, Ease ease);
  void RiseSlowly();
  void DisableShield();
  void HealGround() const;

  Ref<SceneObject> hitWave;
  Ref<ParticleSystem> hitSplash;
  StampShape groundStamp;  // shape within which damaged ground is restored

  Ref<CircleCollider> circleCollider;
  std::vector<Ref<ShieldGenerator>> shieldGenerators;
  std::vector<ScopedHold> inside;  // keep the enclosed bodies static
  ScopedHold physicsStepLimit;     // limits the physics steps per frame until the enclosed bodies are static
  bool isUp = false;
  double nextHitEffect = 0;  // game time from which hits show an effect again
};

}  // namespace quill
