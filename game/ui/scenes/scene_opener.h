// Lifts the loading screen once the scene has started. For scenes without a controller of their own.
#pragma once

#include "engine/object/component.h"

namespace quill {

class SceneOpener final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill
