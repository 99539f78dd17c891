// Draws all meshes on its object and below it as one: for scenery of many stones that stand still. What
// they collide with stays theirs.
#pragma once

#include "engine/object/component.h"

namespace quill {

class CustomMeshCombiner final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill
