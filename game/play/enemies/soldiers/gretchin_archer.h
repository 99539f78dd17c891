// The archer. Awake, he aims, draws and shoots without end; the first shots miss.
#pragma once

#include "engine/assets/names.h"
#include "game/play/enemies/troop.h"

namespace quill {

class BowLine;

NAMED_ENUM(ArcherIdle, Sleeping, Looking, Stretching, Flailing, Yawing, Standing)

class GretchinArcher : public Troop {
 public:
  static void Describe(Type<GretchinArcher>& type);
  GretchinArcher()
      : Troop({.idle = 0, .alerts = 6, .victories = 3, .falling = 2, .looseFooting = 10, .jump = 11}) {}

  void ForceAlert() override { WakeUp(); }

 protected:
  void Init() override;
  void OnAlert() override;
  bool IsAsleep() const override;
  void Interrupt() override;
  void DropWeapons() override;

 private:
  void SetIdleType();
  void Alerted();  // called by the clip

  Routine Shoot();
  bool TakeAim(double aimAngle);  // true once it points there
  void Release();
  void HoldBow(int bowOrder, int stringOrder);
  void DetachBowAndArrow();

  ArcherIdle idleType = ArcherIdle::Standing;
  // The bow's elevation: 0 is straight up, 1 level.
  double minMissAngle = 0.2, maxMissAngle = 0.8;
  double minAimAngle = 0.2, maxAimAngle = 0.8;
  double force = 60;
  TemplateName arrowPrefab;

  Ref<SceneObject> bow, arrow;  // the arrow on the string
  Ref<BowLine> bowline;
  RoutineHandle shooting;
};

}  // namespace quill
