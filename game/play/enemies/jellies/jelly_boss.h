// One form of the jelly boss. It leaps to its shooting position. When it has lost enough health, it leaps
// back and splits into a hopping jelly and the next, smaller form. The last form leaves a green jelly.
#pragma once

#include "game/play/enemies/jellies/jumping_jelly.h"
#include "game/play/enemies/jellies/shooting_jelly.h"

namespace quill {

class JellyBoss final : public ShootingJelly {
 public:
  static void Describe(Type<JellyBoss>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;
  void OnChildCollision(const Contact&) override {}  // doesn't burst when it touches the postman

 protected:
  void Init() override;
  void OnAlert() override;
  void Hurt(const DamageArgs& hit) override;
  void Burn() override;
  bool MayShoot() const override;
  void Shoot() override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  Routine JumpToPosition();
  Routine Split();
  Routine Leap(double crouch, Vec2 direction);
  void SplitIfDue();
  void ReduceBoss();
  void ThrowHoppingJelly();

  TemplateName next;
  double splitBelow = 0;  // share of the first form's health; with one heart left it always splits
  bool spitsTwice = false;
  JumpingJelly::Leaps hopper;
  Vec2 forwardDirection{-0.4, 1}, backDirection{0.4, 1};

  // Only the first form has these objects. It passes their x coordinates on to the next forms.
  Ref<SceneObject> shootingPosition, jellySpawnPosition;
  double shootingPositionX = 0, spawnPositionX = 0;
  int initialHp = 0;

  bool isInPosition = false;
  bool isAboutToSplit = false;
  bool isGodMode = false;  // can't be hurt while it splits
};

}  // namespace quill
