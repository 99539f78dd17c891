// The airship, the last boss of the game. Only its envelope can be damaged, and each hit makes the ship sink
// a little. Its upper gun needs a gunner, which is replaced when it dies; the lower gun doesn't.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class AirshipGun;
class BossAirShipDummyCannoneer;
class Collider;

class BossAirShip final : public RangedBoss {
 public:
  static void Describe(Type<BossAirShip>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;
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
    Vec2 shootRate;  // shortest and longest pause between shots, in seconds
  };

  Routine SendCannoneers();
  bool IsSmallCannonManned() const;
  Routine FireSmallCannon();
  Routine FireBigCannon();
  void Use(const Cannon& cannon);

  double moveSpeed = 10;  // units per second while it enters
  double sinkDistancePerHit = 0.5;
  Ref<Collider> balloon;                       // the envelope, its weak spot
  Ref<SceneObject> hull;                       // falls when the ship is destroyed
  SpriteName hullBroken;                       // the hull's sprite once the ship is destroyed
  std::vector<Ref<SceneObject>> healthStates;  // damage pictures; [i] is shown once health is at most i

  Cannon smallCannon, bigCannon;
  Ref<SceneObject> smallCannonBarrel;  // turns toward each target
  TemplateName cannoneerPrefab;
  Ref<SceneObject> cannoneerPosition;
  Ref<BossAirShipDummyCannoneer> cannoneer;
  Ref<AirshipGun> bigCannonController;  // null once it is destroyed

  Vec2 place;  // position where its entrance ends
  double sunkDistance = 0;
};

}  // namespace quill
