// The hearts of a boss. One with more than five points shows two of them in each heart.
#pragma once

#include <functional>
#include <vector>

#include "engine/object/one.h"
#include "engine/object/type.h"

namespace quill {

// A heart of two halves that break one by one.
class BossHeart final : public Component {
 public:
  static void Describe(Type<BossHeart>& type);
  void Mend();
  void LoseRight() { Lose(rightHalf, 1); }
  void LoseLeft() { Lose(leftHalf, -1); }

  bool HasRight() const { return rightHalf.stands; }
  bool HasLeft() const { return leftHalf.stands; }

  void OnCreate() override;

 private:
  struct Half {
    static void Describe(Type<Half>& type);
    Ref<SceneObject> picture;
    Vec2 rest;
    bool stands = true;
  };
  void Lose(Half& half, int side);

  Half leftHalf, rightHalf;
};

class BossHealthUI final : public Component, public One<BossHealthUI> {
 public:
  static void Describe(Type<BossHealthUI>& type);

  void Setup(int health);  // a new boss; refills the hearts of one that comes back
  void ResetHealth(int health);
  void ReduceHp(int damage);  // as soon as the hearts are in
  void KillBoss(std::function<void()> onComplete = {});
  void Reset();  // for the next boss

  void OnCreate() override;

 private:
  void Close() { KillBoss(); }
  Routine Burst(std::function<void()> onComplete);
  void TakeHealth(int health);
  void FinishShowing() { isShowing = false; }
  Routine Refill();
  Routine Reduce(int damage);
  void LosePoint();

  Ref<SceneObject> background;
  std::vector<Ref<BossHeart>> heartAnims;
  int bossHp = 0;                 // not yet taken off; may fall below 0
  int hearts = 0;                 // in use
  bool destroyHalfHeart = false;  // with each point
  bool isShowing = false;         // the hearts are coming in
  RoutineHandle bursting;
  bool isSetup = false;
  bool isDead = false;
};

}  // namespace quill
