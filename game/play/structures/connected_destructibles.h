// Holds a group of pieces together with the fixed joints between them, until its stage is passed.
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
