// A jelly. It has neither feet nor muscles: whatever it does is a push to some of its bones. Balls only dent
// it; anything that burns, bursts or cuts is its end.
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
  bool endsFight = false;  // what is left of a boss
  Event<> alert;           // once

  // Bones: 0 is the middle, 1 the top, and on round its back to 8, which spits.
  using Bones = std::initializer_list<int>;
  void AddForce(Bones bones, Vec2 speed);
  void AddJiggleForce(Bones bones, double factor);  // towards the middle
  Body& Bone(int number) const;

  void Appear();  // its face grows
  void InvertFace(bool inverted);

  HitAnswer DamageEnemy(const DamageArgs& hit) override;
  void OnChildCollision(const Contact& contact) override;

 protected:
  void DieOf(const DamageArgs& hit) override;
  static constexpr Bones spittingSide{1, 2, 8};
  static constexpr Bones all{1, 2, 3, 4, 5, 6, 7, 8};

  void Init() override;
  void Alert() override;
  void OnAlert() override;
  bool FightsOn() const override { return true; }
  void Celebrate() override;
  void Burn() override;
  Parts BurningParts() const override;
  void Squash(double speed) { AddForce(spittingSide, Vec2{0.5, -0.5} * speed); }
  void Burst(double size);  // in its colour, with stains on the rocks around
  static void KillHoppers();

 private:
  TemplateName explosion;
  Ref<SoftBody> softBody;
  double soundsFrom = 0;  // game time
};

}  // namespace quill
