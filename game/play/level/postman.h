// The interface of the postman, the player's character, for all folders under `play`. After a revive,
// `Instance()` is a new object.
#pragma once

#include "engine/object/singleton.h"

namespace quill {

class Collider;

class Postman : public Component, public Singleton<Postman> {
 public:
  bool isDead = false;
  static Postman* Living() { return Instance() && !Instance()->isDead ? Instance() : nullptr; }

  // `from` is where the hit came from. Hits on the head do double damage.
  virtual void ReceiveDamage(int damage, Vec2 from, Component* enemy = nullptr) = 0;
  virtual void ReceiveDamage(const Collider& bodyPart, Vec2 from, int damage, Component* enemy) = 0;
};

}  // namespace quill
