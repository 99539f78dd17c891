// The weapon that a dying enemy lets fall. Switched off while it is held. It sticks in the ground.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class EnemyStaticWeapon final : public Component {
 public:
  static void Describe(Type<EnemyStaticWeapon>& type);

  void OnTrigger(const Trigger& trigger) override;

 private:
  void StickIn(SceneObject& ground);
  Routine CheckHold();

  Ref<SceneObject> arrowHead;  // the tip
  bool hasCollided = false;
  bool isChecked = false;  // a test of its hold is under way
};

}  // namespace quill
