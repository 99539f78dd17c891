// Whatever small thing hovers over its fly area: eyes, bats, parrots. Awake, it flies from place to place;
// the small eyes do no more, others say what they do at each. The first hit fells it.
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

  // Somebody leads it, until he lets it fly about in an area of its own.
  void Follow() { isLed = true; }
  void FlyFreely(const PolygonCollider& area);
  bool IsLed() const { return isLed && !isDead; }

  bool IsSpared() const override { return true; }
  void OnChildCollision(const Contact& contact) override;

 protected:
  void Init() override;
  void OnAlert() override;
  void DieOf(const DamageArgs& hit) override;

  virtual void FlyToNextArea();
  void FlyToMiddle();
  void Swoop(Vec2 at) { cruise.Swoop(Object(), at); }
  bool IsUnderWay() const { return cruise.IsUnderWay(); }
  virtual void Arrive() { FlyToNextArea(); }  // it is there
  virtual void GoDown();  // at its death: it falls, or bursts into whatever its template says

  Ref<Figure> figure;

 private:
  void WingFlapSound() { PlaySound("FlyingEyeFly"_sound); }  // called by the clips of some

  Cruise cruise;
  bool isLed = false;
  SoundName deathSound = "FlyingEyeDie"_sound;
  TemplateName deathVfx;
  Ref<SceneObject> stunnedFX;  // of those that fall
};

}  // namespace quill
