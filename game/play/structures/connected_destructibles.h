// Holds a group of pieces together with fixed joints until its stage is passed, or a shot is over.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/event.h"

namespace quill {

class FixedJoint;

class ConnectedDestructibles final : public Component {
 public:
  void ListenProjectile(Event<>& projectileDisabled);
  void RemoveJoints();

  void OnStart() override;

 private:
  std::vector<Ref<FixedJoint>> joints;
};

}  // namespace quill
