// He sits in a tank behind its door. While the door stands, whatever hits him hits the tank; without it he is
// an easy prey, and the tank dies with him.
#pragma once

#include "game/play/enemies/limbed_enemy.h"

namespace quill {

class Hum;
class Tank;

class TankOperator final : public LimbedEnemy {
 public:
  static void Describe(Type<TankOperator>& type);

  TankOperator() { hasProtection = true; }  // while the door stands

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void GetPoisoned() override;
  void OnChildParticleHit(SceneObject& particles) override;

  void GetScared();
  void StartRotate();  // the crank that turns the tank round

 protected:
  void OnAlert() override;
  void Celebrate() override;
  void DieOf(const DamageArgs& hit) override;

 private:
  Tank* Vehicle() const;

  // --- Called by the clips
  void StartEscape();
  void Visible() { isVisible = true; }
  void Invisible() { isVisible = false; }
  void StopIgnoreCollision() { SetPose("idle"); }

  bool isVisible = true;  // he may be hit
  bool isScared = false;
  bool hasWon = false;  // and the player has not come back
};

}  // namespace quill
