// The jelly boss, one helping of it. It leaps to where it shoots from; hurt enough, it leaps back and splits
// into the next, smaller helping and a hopper. The last one leaves a green jelly, with which the fight ends.
#pragma once

#include "game/play/enemies/jellies/jumping_jelly.h"
#include "game/play/enemies/jellies/shooting_jelly.h"

namespace quill {

class JellyBoss final : public ShootingJelly {
 public:
  static void Describe(Type<JellyBoss>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void OnChildCollision(const Contact&) override {}  // too big to burst at the player's touch

 protected:
  void Init() override;
  void OnAlert() override;
  void Hurt(const DamageArgs& hit) override;
  void Burn() override;
  bool MayShoot() const override;
  void Shoot() override;
  void DieOf(const DamageArgs& hit) override;

 private:
  Routine JumpToPosition();
  Routine Split();
  Routine Leap(double crouch, Vec2 way);
  void SplitIfDue();
  void ReduceBoss();
  void ThrowHopper();

  TemplateName next;
  double splitBelow = 0;  // of the health that the first helping had; with the last heart in any case
  bool spitsTwice = false;
  JumpingJelly::Leaps hopper;
  Vec2 forwardDirection{-0.4, 1}, backDirection{0.4, 1};

  // The places of the first helping, for all of them.
  Ref<SceneObject> shootingPosition, jellySpawnPosition;
  double shootingPositionX = 0, spawnPositionX = 0;
  int initialHp = 0;

  bool isInPosition = false;
  bool isAboutToSplit = false;
  bool isGodMode = false;  // while it shudders
};

}  // namespace quill
