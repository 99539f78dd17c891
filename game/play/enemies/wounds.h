// Health of an enemy that survives more than one hit. The enemy's own component, on the same object, uses it.
// By default only one hit per second counts. In boss stages the screen shows the health as hearts.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Wounds final : public Component {
 public:
  static void Describe(Type<Wounds>& type);

  int Health() const { return health; }
  void SetHealth(int value) { health = value; }
  void CountDamageForInvulnerability(int damage = 1);  // call at each hit, except for flames
  bool IsInvulnerable() const;                         // true while further hits have no effect
  void Show();                                         // call when the enemy wakes: shows the hearts
  bool TakeDamage(int damage);                         // false if the damage kills
  void LoseAllHealth() { TakeDamage(health); }
  void TakeOverHealth(const Wounds& former);  // from the enemy's previous form; its hearts stay on the screen

 private:
  int health = 2;
  int maxDamagePerSecond = 1;  // further damage within a second has no effect
  int damageOverTime = 0;      // damage taken so far; starts again from 0 after a second without a hit
  double lastHitTime = -1;
  bool isShown = false;  // the hearts are on the screen
};

}  // namespace quill
