// The operator of a tank, who sits behind its door. While the door stands, hits on the operator damage the
// tank. Without the door, one hit kills the operator, and the tank with it.
#pragma once

#include "game/play/enemies/limbed_enemy.h"

namespace quill {

class Hum;
class Tank;

class TankOperator final : public LimbedEnemy {
 public:
  static void Describe(Type<TankOperator>& type);

  TankOperator() { hasProtection = true; }  // while the door stands

  HitResult DamageEnemy(const DamageArgs& hit) override;
  void GetPoisoned() override;
  void OnChildParticleHit(SceneObject& particles) override;

  void GetScared();
  void StartRotate();  // turns the crank that drives the tank back

 protected:
  void OnAlert() override;
  void Celebrate() override;
  void PlayDeath(const DamageArgs& hit) override;

 private:
  Tank* Vehicle() const;

  // --- Called by the clips
  void StartEscape();
  void Visible() { isVisible = true; }
  void Invisible() { isVisible = false; }
  void StopIgnoreCollision() { SetPose("idle"); }

  bool isVisible = true;  // can be hit
  bool isScared = false;
  bool hasWon = false;  // true from the postman's death until he respawns
};

}  // namespace quill
