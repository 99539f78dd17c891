// Guards a stage. It wakes after a while, or when the enemies do; then it sweeps its gun up and down and
// fires a volley at the player whenever he comes before it.
#pragma once

#include "game/play/devices/power/powered_device.h"

namespace quill {

class ParticleSystem;
class SpriteRenderer;

class TurretController final : public PoweredDevice {
 public:
  static void Describe(Type<TurretController>& type);

  double minAngle = -54, maxAngle = 90;  // of its sweep
  double rotationSpeed = 1;              // degrees in each physics step
  double bulletFlySpeed = 30;
  double deviationSize = 0;  // how far its bullets stray, in hundredths of their speed
  int volleySize = 3;
  double delayBeforeAlert = 6;  // seconds from the start
  double coolDown = 3;          // seconds of sweeping before it looks for the player again

  void Deactivate() override;
  void DestroyTurret();
  HitAnswer Damage(const DamageArgs& hit) override;
  void OnContact(const Contact& contact) override;  // it breaks when its post does

 private:
  void Init() override;
  void WakeUp();
  void Alert();
  void AttachAlertListeners();
  void StandDown();
  Routine Guard();
  void RotateGun();
  bool SeesPlayer() const;
  void Shoot();

  Ref<SceneObject> body, gun, shootingPoint;
  Ref<SpriteRenderer> redLight;
  Ref<ParticleSystem> shootFX;
  Vec2 gunPlace;        // on its post; the next shot may come before it is quite back there
  RoutineHandle guard;  // while it is awake
  bool increasingAngle = true;
};

}  // namespace quill
