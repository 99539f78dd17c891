// A kettle in the ground that boils over: while its water is up, it carries things like a fan. It boils and
// rests by turns; an explosion puts it out for longer.
#pragma once

#include "game/play/devices/power/fan_controller.h"

namespace quill {

class Geyser final : public FanController {
 public:
  static void Describe(Type<Geyser>& type);

  void EnableWater(double targetNormalizedHeight);
  void DisableWater();
  HitAnswer Damage(const DamageArgs& hit) override;

 private:
  void Init() override;
  void Boil() { EnableWater(_targetHeight); }
  void Switch(bool on);
  void SetHeight(double height);
  double SomeTime() const;

  bool _enableWaterWhenActive = true;
  bool _randomize = true;       // by turns; else it waits until it is told
  double _reactivateAfter = 5;  // seconds, at most; as long as that after an explosion
  double _targetHeight = 1;     // 0 to 1
  Ref<SceneObject> _steam, _deactivatedSteam;

  double height = 0;
  bool _isDeactivated = false;  // by an explosion
};

}  // namespace quill
