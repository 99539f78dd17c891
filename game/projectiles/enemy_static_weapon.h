// The weapon that a dying enemy lets fall. Switched off while it is held. It sticks in the ground.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Body;
class BoxCollider;
class PolygonCollider;

class EnemyStaticWeapon final : public Component {
 public:
  static void Describe(Type<EnemyStaticWeapon>& type);

  void OnStart() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  Routine CheckHold();

  Ref<Body> rb;
  Ref<PolygonCollider> polygonCollider;
  Ref<BoxCollider> boxCollider;
  Ref<SceneObject> arrowHead;
  bool hasCollided = false;
  bool isChecked = false;
};

}  // namespace quill
