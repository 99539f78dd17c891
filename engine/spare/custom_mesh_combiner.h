// Merges all meshes on and below its object into one renderer, for static scenery of many pieces. Their
// colliders stay as they are.
#pragma once

#include "engine/object/component.h"

namespace quill {

class CustomMeshCombiner final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill
