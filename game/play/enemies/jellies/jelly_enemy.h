// Base class of jellies. A jelly is a soft body that moves only by forces on its bones. Balls do no damage;
// fire, explosions and blades kill it.
#pragma once

#include <initializer_list>

#include "engine/assets/names.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/jellies/jelly_stain.h"

namespace quill {

class Body;
class SoftBody;

class JellyEnemy : public EnemyController {
 public:
  static void Describe(Type<JellyEnemy>& type);

  JellyType jellyType = JellyType::Green;
  bool endsFight = false;  // true for the last form of a boss, whose death ends the fight
  Event<> alert;           // raised once, when it wakes up

  // Bone 0 is the center. Bones 1 to 8 surround it, from the top around the back to bone 8, which spits.
  using Bones = std::initializer_list<int>;
  void AddForce(Bones bones, Vec2 speed);
  void AddJiggleForce(Bones bones, double factor);  // toward the center
  Body& Bone(int number) const;

  void Appear();  // makes its face grow
  void InvertFace(bool inverted);

  HitResult DamageEnemy(const DamageArgs& hit) override;
  void OnChildCollision(const Contact& contact) override;

 protected:
  void PlayDeath(const DamageArgs& hit) override;
  static constexpr Bones spittingSide{1, 2, 8};
  static constexpr Bones all{1, 2, 3, 4, 5, 6, 7, 8};

  void Init() override;
  void Alert() override;
  void OnAlert() override;
  bool StaysAlert() const override { return true; }
  void Celebrate() override;
  void Burn() override;
  Parts PartsForParticles() const override;
  void Squash(double speed) { AddForce(spittingSide, Vec2{0.5, -0.5} * speed); }
  void Burst(double size);  // effect in its color, with stains on rocks nearby
  static void KillHoppingJellies();

 private:
  TemplateName explosion;
  Ref<SoftBody> softBody;
  double silentUntil = 0;  // game time until which hits are silent
};

}  // namespace quill
