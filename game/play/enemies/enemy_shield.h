// A bubble over a group of enemies. As long as one of its generators runs, no shot and no blast gets in, and
// whatever is inside stays where it is: also what hangs in the air.
#pragma once

#include <vector>

#include "engine/object/hold.h"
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
  bool manualAlert = false;  // rises when asked, and holds nobody

  Event<> deactivate;  // it goes down

  void ForceAlert();
  bool Covers(Vec2 place) const override;
  void HitAt(Vec2 place) override;
  void LetPass(const SceneObject& shot) override;

  void OnPhysicsStep() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  void Init() override;
  void FindGenerators();
  void CheckAvailableGenerators();
  void Enclose();
  void Rise(double seconds, Ease ease);
  void RiseSlowly();
  void DisableShield();
  void HealGround() const;

  Ref<SceneObject> hitWave;
  Ref<ParticleSystem> hitSplash;
  StampShape groundStamp;  // what is inside grows back

  Ref<CircleCollider> circleCollider;
  std::vector<Ref<ShieldGenerator>> shieldGenerators;
  std::vector<Hold> inside;  // frozen
  Hold gently;               // until they are
  bool isUp = false;
  double showsHitFrom = 0;  // game time
};

}  // namespace quill
