// The giant helicopter. As long as a propeller turns, only propellers can be hurt, and each hit takes one. It
// fires on and on, and lets drones out of its hold.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class Collider;
class WingedEnemy;

class BossGiantCopter final : public RangedBoss {
 public:
  static void Describe(Type<BossGiantCopter>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;

 protected:
  Routine BossLogic() override;
  void Hurt(const DamageArgs& hit) override;
  void Collapse() override;

 private:
  struct Propeller {
    static void Describe(Type<Propeller>& type);

    Ref<Collider> whole;
    Ref<SceneObject> broken;
  };

  Routine SendDrones();
  void SendDrone();
  bool HasDronesEnough() const;

  void Break(Propeller propeller);
  void BreakNearest(Vec2 place);

  std::vector<Propeller> propellers;             // that still turn
  std::vector<Ref<SceneObject>> brokenWindows;   // the first goes early
  double spawnCooldown = 8;                      // seconds before each drone
  std::vector<TemplateName> spawnEnemy;          // what the hold is full of
  int maxEnemies = 2;                            // in the air at once
  Ref<SceneObject> spawnPoint, dronesPositions;  // where they come out, and where they go
  double areaRadius = 5;                         // around there

  std::vector<Ref<WingedEnemy>> drones;
};

}  // namespace quill
