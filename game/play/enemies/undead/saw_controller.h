// A saw off its axle. It rolls wherever it is pushed and cuts whomever it meets, the postman too; whose juice
// it has drawn shows on its blade.
#pragma once

#include "engine/object/component.h"

namespace quill {

class Body;
class Collider;
class EnemyController;
class Hum;

class SawController final : public Component {
 public:
  void IgnoreCollisionWith(Collider& other);  // it cuts through, and isn't slowed down

  void OnStart() override;
  void OnFrame() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  void KillEnemy(EnemyController& enemy, Vec2 at);
  void Stain(const EnemyController& enemy);

  Ref<Body> rb;
  Ref<Hum> rolling;
  int highestOrder = 1;  // of the stains: the last one covers the others
};

}  // namespace quill
