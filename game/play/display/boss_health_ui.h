// Shows the health of a boss as a row of hearts. A heart is one health point, or two if the boss has more
// than five points.
#pragma once

#include <functional>
#include <vector>

#include "engine/object/singleton.h"
#include "engine/object/type.h"

namespace quill {

// A heart whose halves break off separately.
class BossHeart final : public Component {
 public:
  static void Describe(Type<BossHeart>& type);
  void Restore();
  void BreakRightHalf() { Break(rightHalf, 1); }
  void BreakLeftHalf() { Break(leftHalf, -1); }

  bool HasRightHalf() const { return rightHalf.isIntact; }
  bool HasLeftHalf() const { return leftHalf.isIntact; }

  void OnCreate() override;

 private:
  struct Half {
    static void Describe(Type<Half>& type);
    Ref<SceneObject> picture;
    Vec2 rest;
    bool isIntact = true;
  };
  void Break(Half& half, int side);

  Half leftHalf, rightHalf;
};

class BossHealthUI final : public Component, public Singleton<BossHealthUI> {
 public:
  static void Describe(Type<BossHealthUI>& type);

  void Setup(int health);  // shows the hearts of a new boss, or refills those of the current one
  void ResetHealth(int health);
  void ReduceHp(int damage);  // waits until the hearts have appeared
  void KillBoss(std::function<void()> onComplete = {});
  void Reset();  // hides the hearts and restores them for the next boss

  void OnCreate() override;

 private:
  void Close() { KillBoss(); }
  Routine Burst(std::function<void()> onComplete);
  void SetHealth(int health);
  void FinishAppearing() { areHeartsAppearing = false; }
  Routine Refill();
  Routine RemoveHealthPoints(int damage);
  void RemoveHealthPoint();

  Ref<SceneObject> background;
  std::vector<Ref<BossHeart>> heartAnims;
  int bossHp = 0;                 // health points still shown; may fall below 0
  int hearts = 0;                 // number of hearts in use
  bool destroyHalfHeart = false;  // true if each heart stands for two health points
  bool areHeartsAppearing = false;
  RoutineHandle bursting;
  bool isSetup = false;
  bool isDead = false;
};

}  // namespace quill
