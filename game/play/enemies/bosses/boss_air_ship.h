// The airship, the last of all. Only its envelope can be hurt, and each hit brings it lower. Its upper gun
// needs a gunner, who is replaced when he is gone; the lower one works by itself until it is shot off.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class AirshipGun;
class BossAirShipDummyCannoneer;
class Collider;

class BossAirShip final : public RangedBoss {
 public:
  static void Describe(Type<BossAirShip>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void GetPoisoned() override {}

 protected:
  void Init() override;
  Routine BossLogic() override;
  void Hurt(const DamageArgs& hit) override;
  void Collapse() override;

 private:
  struct Cannon {
    static void Describe(Type<Cannon>& type);

    TemplateName projectile;
    Ref<SceneObject> muzzle;
    Vec2 shootRate;  // shortest and longest pause, in seconds
  };

  Routine SendCannoneers();
  bool IsServed() const;
  Routine FireSmallCannon();
  Routine FireBigCannon();
  void Use(const Cannon& cannon);

  double moveSpeed = 10;                       // of its entrance, units a second
  double damageMoveDown = 0.5;                 // that it loses with each hit
  Ref<Collider> balloon;                       // the envelope
  Ref<SceneObject> hull;                       // which falls in the end
  SpriteName hullBroken;                       // and looks like this
  std::vector<Ref<SceneObject>> healthStates;  // damage, from the last health to the first

  Cannon smallCannon, bigCannon;
  Ref<SceneObject> smallCannonBarrel;  // turns towards each shot
  TemplateName cannoneerPrefab;
  Ref<SceneObject> cannoneerPosition;
  Ref<BossAirShipDummyCannoneer> cannoneer;
  Ref<AirshipGun> bigCannonController;  // nothing once it is off

  Vec2 place;  // where its entrance ends
  double sunk = 0;
};

}  // namespace quill
