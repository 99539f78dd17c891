// A saw blade that has come loose. It rolls wherever it is pushed and kills enemies and the postman on
// contact. Blood from its victims stays on the blade.
#pragma once

#include "engine/object/component.h"

namespace quill {

class Body;
class Collider;
class EnemyController;
class Hum;

class SawController final : public Component {
 public:
  void IgnoreCollisionWith(Collider& other);  // so that it cuts through without slowing down

  void OnStart() override;
  void OnFrame() override;
  void OnContact(const Contact& contact) override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  void KillEnemy(EnemyController& enemy, Vec2 at);
  void AddBloodStain(const EnemyController& enemy);

  Ref<Body> rb;
  Ref<Hum> rolling;
  int highestOrder = 1;  // sprite order of the next stain, which covers the others
};

}  // namespace quill
