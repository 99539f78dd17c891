// A geyser. Its column of water pushes objects, as the air stream of a fan does. It erupts and rests in turn;
// after an explosion, it rests longer.
#pragma once

#include "game/play/devices/power/fan_controller.h"

namespace quill {

class Geyser final : public FanController {
 public:
  static void Describe(Type<Geyser>& type);

  void EnableWater(double targetNormalizedHeight);
  void DisableWater();
  HitResult Damage(const DamageArgs& hit) override;

 private:
  void Init() override;
  void Boil() { EnableWater(_targetHeight); }
  void Switch(bool on);
  void SetHeight(double height);
  double RandomInterval() const;

  bool _enableWaterWhenActive = true;
  bool _randomize = true;  // switches itself on and off at random intervals
  // Seconds of rest after an explosion. Also the longest time between random switches.
  double _reactivateAfter = 5;
  double _targetHeight = 1;  // 0 to 1
  Ref<SceneObject> _steam, _deactivatedSteam;

  double height = 0;
  bool _isDeactivated = false;  // by an explosion
};

}  // namespace quill
