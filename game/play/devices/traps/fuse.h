// A fuse that burns along its line. It is a child of the charge, which explodes when the fuse has burnt down.
// Lit in the middle, the fuse splits into two pieces that burn in opposite directions. A piece without a
// charge falls to the ground.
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

  double burningSpeed = 0.02;  // units per physics step

  void SetOnFire(Vec2 position);  // at the point nearest to `position`
  // True if a flame is going to reach the charge. If both ends burn, the flames put each other out.
  bool WillSetOffCharge() const { return dynamite && left.burns != right.burns; }
  HitResult Damage(const DamageArgs& hit) override;

  void OnStart() override;
  void OnPhysicsStep() override;
  void OnParticleHit(SceneObject&) override;

 private:
  // The position of one end. Its flame moves towards the other end.
  struct End {
    double offset = 0;  // distance along the line
    bool burns = false;
  };

  void Setup(Polyline newLine);
  void Light(End& end);
  void SeparateAndBurn(double offset);
  void Fall();
  bool LiesOnSomething() const;
  void Draw();
  void BurnOut();

  Polyline line;  // in world coordinates
  End left, right;
  Ref<ParticleSystem> leftFire, rightFire;
  Ref<DynamiteController> dynamite;
  double lightableFrom = 0;  // game time before which nothing can light it
  double fallingSpeed = 0;
};

}  // namespace quill
