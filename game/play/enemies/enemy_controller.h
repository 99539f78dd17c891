// What every enemy is: it waits until the level runs, takes hits, burns, and tells of its death.
#pragma once

#include <vector>

#include "engine/data/names.h"
#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

// How a death by lightning shows the bones.
NAMED_ENUM(SkeletonType, None, Regular, Green)

class EnemyController : public Component, public IDamageable {
 public:
  static void Describe(Type<EnemyController>& type);

  Event<> enemyDied;  // once, whichever way it died; isDead is set already
  bool isDead = false;
  bool isOutOfScreen = false;  // may stand outside the camera's view
  bool isPoisoned = false;
  bool isOnFire = false;
  Ref<SceneObject> CenterOfBody;
  int playerDamageMain = 0;       // that its main attack does to the player
  int playerDamageSecondary = 0;  // and a thrown weapon

  void Damage(const DamageArgs& args) final;
  // `position` is where the hit lands, `direction` the point that it comes from; zero pushes nothing. A
  // missing killer counts as a common hit.
  virtual void DamageEnemy(Vec2 position, Vec2 direction, KillerRadius* killer, bool diedInAir = false,
                           SkeletonType skeletonType = SkeletonType::None) = 0;
  virtual void Die(Vec2 position, Vec2 direction, bool diedInAir, SkeletonType skeletonType);
  virtual void ForceAlert() {}  // whoever brings it into play wants it to attack at once
  virtual void GetPoisoned() = 0;

  // What its limbs feel.
  virtual void OnChildCollision(const Contact&) {}
  virtual void OnChildTrigger(const Trigger&) {}
  virtual void OnChildParticleHit(SceneObject& /*particles*/) {}

  void OnEnable() override;
  void OnPhysicsStep() override;
  void OnFrame() override;
  void OnLateFrame() override;

 protected:
  using Parts = std::vector<Ref<SceneObject>>;

  virtual void Init() = 0;  // once, when the level runs
  virtual void EnemyUpdate() {}
  virtual void EnemyFixedUpdate() {}
  virtual void EnemyLateUpdate();

  // Five seconds in flames; they go out early when what burns is switched off.
  Routine GetBurningParticles(Parts parts, Ref<SceneObject> burning = nullptr);
  Routine GetPoisonParticles(Parts parts);
  // The bones flash through the body.
  Routine Skeleton(SkeletonType type, Parts bones, Parts others);

 private:
  void Activate();

  bool IsInited = false;
};

}  // namespace quill
