// Whatever has no body and still sways in a blast, or is torn by it: ropes.
#pragma once

#include "engine/data/vec2.h"
#include "game/base/listed.h"

namespace quill {

class FeelsBlast : public Listed<FeelsBlast> {
 public:
  static void Blow(Vec2 center, double radius) {
    for (FeelsBlast* each : std::vector(all)) each->OnBlast(center, radius);  // some part and leave two
  }

  virtual void OnBlast(Vec2 center, double radius) = 0;

 protected:
  ~FeelsBlast() = default;
};

}  // namespace quill
