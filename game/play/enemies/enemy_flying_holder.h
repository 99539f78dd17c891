// The body on which a flying enemy stands until it takes off. A hard push or tilt triggers the takeoff.
#pragma once

#include "engine/object/component.h"

namespace quill {

class Body;
class BoxCollider;
class Collider;

class EnemyFlyingHolder final : public Component {
 public:
  void DestroyPhysicsComponents();  // called at takeoff
  void IgnoreCollisionWith(Collider& other);

  void OnStart() override;
  void OnFrame() override;

 private:
  Ref<Body> rb;
  Ref<BoxCollider> coll;
  bool phxDisabled = false;
};

}  // namespace quill
