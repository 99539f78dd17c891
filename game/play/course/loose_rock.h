// Rock that lies on earth, or sticks in it: once all of that is gone, it comes down, with what stands on it
// and hangs from it.
#pragma once

#include "engine/object/component.h"

namespace quill {

class LooseRock final : public Component {
 public:
  void OnStart() override;

 private:
  void CheckFooting();
  void FallIfLoose();
  bool IsHeld() const;
  void Fall();

  bool hasFallen = false;
};

}  // namespace quill
