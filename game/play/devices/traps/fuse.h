// Burns along its line, and at the end sets off the charge above it. Lit in the middle it parts, and either
// piece burns away from there. Only a charge holds it up: what has none falls until it lies on something.
#pragma once

#include "engine/data/polyline.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/damage_args.h"

namespace quill {

class DynamiteController;
class ParticleSystem;

class Fuse final : public Component, public IDamageable {
 public:
  static void Describe(Type<Fuse>& type);

  double burningSpeed = 0.02;  // units in each physics step

  void SetOnFire(Vec2 position);  // at its nearest point
  // One flame reaches the charge, if there is one; two put each other out.
  bool WillSetOffCharge() const { return dynamite && left.burns != right.burns; }
  HitAnswer Damage(const DamageArgs& hit) override;

  void OnStart() override;
  void OnPhysicsStep() override;
  void OnParticleHit(SceneObject&) override;

 private:
  // Its flame burns towards the other one.
  struct End {
    double way = 0;  // along the line
    bool burns = false;
  };

  void Setup(Polyline newLine);
  void Light(End& end);
  void SeparateAndBurn(double way);
  void Fall();
  bool LiesOnSomething() const;
  void Draw();
  void BurnOut();

  Polyline line;  // in the world
  End left, right;
  Ref<ParticleSystem> leftFire, rightFire;
  Ref<DynamiteController> dynamite;
  double lightableFrom = 0;  // game time
  double fallingSpeed = 0;
};

}  // namespace quill
