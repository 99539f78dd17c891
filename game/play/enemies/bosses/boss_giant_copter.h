// The giant helicopter. While it has propellers, only hits on them do damage, and each hit breaks one off. It
// fires all the time and sends out drones.
#pragma once

#include "game/play/enemies/bosses/ranged_boss.h"

namespace quill {

class Collider;
class WingedEnemy;

class BossGiantCopter final : public RangedBoss {
 public:
  static void Describe(Type<BossGiantCopter>& type);

  HitResult DamageEnemy(const DamageArgs& hit) override;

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
  bool HasMaximumOfDrones() const;

  void Break(Propeller propeller);
  void BreakNearestPropeller(Vec2 place);

  std::vector<Propeller> propellers;             // those that haven't broken off
  std::vector<Ref<SceneObject>> brokenWindows;   // in the order in which they break
  double spawnCooldown = 8;                      // seconds before each drone
  std::vector<TemplateName> spawnEnemy;          // drones to choose from at random
  int maxDrones = 2;                             // drones alive at once
  Ref<SceneObject> spawnPoint, dronesPositions;  // where drones come out, and where their fly areas lie
  double flyAreaSpread = 5;                      // largest distance of a fly area from `dronesPositions`

  std::vector<Ref<WingedEnemy>> drones;
};

}  // namespace quill
