// A beet soldier: one hit kills him. He stands on a holder; when his floor goes, he struggles, jumps or
// falls.
#pragma once

#include "game/play/enemies/gretchin.h"
#include "game/play/enemies/roles.h"

namespace quill {

class Troop : public Gretchin, public IPlatformEnemy {
 public:
  static void Describe(Type<Troop>& type);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void Die(Vec2 position, Vec2 direction, bool diedInAir, SkeletonType skeletonType) override;
  void OnChildCollision(const Contact& contact) override;

  void FreeFall() override;
  void LooseFooting() override;
  void Jump() override;

 protected:
  // The animator's numbers. Alerts and victories are three each, from the given one on.
  struct Poses {
    int idle, alerts, victories, falling, looseFooting, jump;
  };
  explicit Troop(const Poses& poses) : poses(poses) {}

  void EnemyUpdate() override;
  void Alert() override;
  void OnAlert() override;
  int IdlePose() const override { return poses.idle; }
  void Celebrate() override;
  void Burn() override;
  virtual void Interrupt() {}      // whatever he was doing
  virtual void DropWeapons() = 0;  // at his death

  static int OneOf(int first, int count);
  bool IsOffBalance() const;

 private:
  // Called by the clip of the leap: his limbs meet nothing until he is clear of his stand.
  void IgnoreCollision() { SetLimbsSolid(false); }
  void StopIgnoreCollision() { SetLimbsSolid(true); }
  void Launch();

  void SetLimbsSolid(bool solid);
  void Scream();

  Poses poses;
  double balanceTimer = 0;  // seconds that he has struggled
  bool freeFallSound = false;
};

}  // namespace quill
