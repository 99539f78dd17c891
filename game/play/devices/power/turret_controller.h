// A turret that wakes after a delay, or when the enemies do. It then sweeps its gun up and down, and fires a
// volley when the gun points at the postman.
#pragma once

#include "game/play/devices/power/powered_device.h"

namespace quill {

class ParticleSystem;
class SpriteRenderer;

class TurretController final : public PoweredDevice {
 public:
  static void Describe(Type<TurretController>& type);

  double minAngle = -54, maxAngle = 90;  // degrees; limits of the gun's sweep
  double rotationSpeed = 1;              // degrees per physics step
  double bulletFlySpeed = 30;
  double deviationSize = 0;  // spread of the bullets, in percent of their speed
  int volleySize = 3;
  double delayBeforeAlert = 6;  // seconds
  double coolDown = 3;          // seconds of sweeping before the next volley

  void Deactivate() override;
  void DestroyTurret();
  HitResult Damage(const DamageArgs& hit) override;
  void OnContact(const Contact& contact) override;  // a hard fall destroys the turret

 private:
  void Init() override;
  void WakeUp();
  void Alert();
  void AttachAlertListeners();
  void StopGuarding();
  Routine Guard();
  void RotateGun();
  bool SeesPlayer() const;
  void Shoot();

  Ref<SceneObject> body, gun, shootingPoint;
  Ref<SpriteRenderer> redLight;
  Ref<ParticleSystem> shootFX;
  Vec2 gunPlace;        // the gun's position without recoil
  RoutineHandle guard;  // runs while the turret is awake
  bool increasingAngle = true;
};

}  // namespace quill
