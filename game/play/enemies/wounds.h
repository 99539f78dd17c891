// The health of an enemy that survives hits. It stands beside the enemy's own component, which asks it. As a
// rule hits count a second apart; on a boss stage, hearts on the screen show what is left.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Wounds final : public Component {
 public:
  static void Describe(Type<Wounds>& type);

  int Health() const { return health; }
  void SetHealth(int value) { health = value; }
  void BeginPause(int damage = 1);      // at a hit; flames neither begin a pause nor mind one
  bool IsFresh() const;                 // it was hurt enough a moment ago: the next hit does nothing yet
  void Show();                          // the enemy has woken
  bool Bear(int damage);                // false when that was too much
  void GoDown() { Bear(health); }       // whatever felled him
  void TakeOver(const Wounds& former);  // of the same enemy in another form; the hearts stay

 private:
  int health = 2;
  int maxDamagePerSecond = 1;  // after which it needs a pause
  int damageOverTime = 0;      // since the last pause
  double lastHit = -1;
  bool isShown = false;  // on the screen
};

}  // namespace quill
