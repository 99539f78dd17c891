// What carries an enemy through the air: the first hard push or tilt throws him off, and it carries nobody
// more.
#pragma once

#include "engine/object/component.h"

namespace quill {

class Body;
class BoxCollider;
class Collider;

class EnemyFlyingHolder final : public Component {
 public:
  void DestroyPhysicsComponents();  // also when the machine is shot down
  void IgnoreCollisionWith(Collider& other);

  void OnStart() override;
  void OnFrame() override;

 private:
  Ref<Body> rb;
  Ref<BoxCollider> coll;
  bool phxDisabled = false;
};

}  // namespace quill
