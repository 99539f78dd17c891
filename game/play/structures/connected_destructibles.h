// Releases the fixed joints within a group of pieces once its stage is passed.
#pragma once

#include "engine/object/component.h"

namespace quill {

class ConnectedDestructibles final : public Component {
 public:
  void OnStart() override;

 private:
  void RemoveJoints();
};

}  // namespace quill
