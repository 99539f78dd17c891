// Base class of small flying enemies such as eyes, bats and parrots. Once alerted, they fly from place to
// place in their fly area. Derived classes define what they do there. Any hit kills them.
#pragma once

#include "engine/assets/names.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/fliers/cruise.h"

namespace quill {

class Figure;
class PolygonCollider;

class WingedEnemy : public EnemyController {
 public:
  static void Describe(Type<WingedEnemy>& type);

  // A boss moves the enemies that ride on it, until `FlyFreely` gives them a fly area of their own.
  void RideOnBoss() { isRidingOnBoss = true; }
  void FlyFreely(const PolygonCollider& area);
  bool IsRidingOnBoss() const { return isRidingOnBoss && !isDead; }

  bool IgnoresFriendlyFire() const override { return true; }
  void OnChildCollision(const Contact& contact) override;

 protected:
  void Init() override;
  void OnAlert() override;
  void PlayDeath(const DamageArgs& hit) override;

  virtual void FlyToNextArea();
  void FlyToMiddle();
  void Swoop(Vec2 at) { cruise.Swoop(Object(), at); }
  bool HasDestination() const { return cruise.HasDestination(); }
  virtual void Arrive() { FlyToNextArea(); }  // called on arrival at each place
  virtual void FallOrVanish();                // called at its death: it falls, or `deathVfx` replaces it

  Ref<Figure> figure;

 private:
  void WingFlapSound() { PlaySound("FlyingEyeFly"_sound); }  // called by some of the clips

  Cruise cruise;
  bool isRidingOnBoss = false;
  SoundName deathSound = "FlyingEyeDie"_sound;
  TemplateName deathVfx;
  Ref<SceneObject> stunnedFX;  // shown while it falls
};

}  // namespace quill
