// The player's figure, as far as everybody in a level may know him: where he is, whether he lives, how to
// hurt him. After a death another one takes his place.
#pragma once

#include "engine/object/one.h"

namespace quill {

class Collider;

class Postman : public Component, public One<Postman> {
 public:
  bool isDead = false;
  static Postman* Living() { return Instance() && !Instance()->isDead ? Instance() : nullptr; }

  // `from` is where the blow came from. On the head it counts double.
  virtual void ReceiveDamage(int damage, Vec2 from, Component* enemy = nullptr) = 0;
  virtual void ReceiveDamage(const Collider& bodyPart, Vec2 from, int damage, Component* enemy) = 0;
};

}  // namespace quill
