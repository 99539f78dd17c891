// A flying zombie: an inflated glove carries it up and down. It doesn't attack, but when the glove pops, it
// falls on the enemies below.
#pragma once

#include "game/play/enemies/fliers/cruise.h"
#include "game/play/enemies/limbed_enemy.h"

namespace quill {

class Balloon;

NAMED_ENUM(ZombieFlyerType, TypeA, TypeB, TypeC, TypeD, TypeE, TypeF)

class ZombieFlyer final : public LimbedEnemy {
 public:
  static void Describe(Type<ZombieFlyer>& type);

  bool IgnoresFriendlyFire() const override { return currentBalloon != nullptr; }
  void OnChildCollision(const Contact& contact) override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 protected:
  void Init() override;
  void Burn() override;
  void ComeApart() override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  void FlyToNextPlace();
  void BalloonBlown();

  ZombieFlyerType zombieType = ZombieFlyerType::TypeA;
  Cruise cruise;
  Ref<SceneObject> below;  // trigger that detects the enemies it falls on

  Ref<Balloon> currentBalloon;
};

}  // namespace quill
