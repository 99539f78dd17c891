// Rock that lies on destructible ground or is stuck in it. It falls once all of that ground is gone, together
// with what stands on it or hangs from it.
#pragma once

#include "engine/object/component.h"

namespace quill {

class LooseRock final : public Component {
 public:
  void OnStart() override;

 private:
  void FallSoonIfLoose();
  void FallIfLoose();
  bool IsSupported() const;
  void Fall();

  bool hasFallen = false;
};

}  // namespace quill
