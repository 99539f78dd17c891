// Interface for things that react to blasts without a physics body, such as ropes.
#pragma once

#include "engine/data/vec2.h"
#include "game/base/registered.h"

namespace quill {

class BlastListener : public Registered<BlastListener> {
 public:
  static void NotifyAll(Vec2 center, double radius) {
    // Iterates over a copy: a torn rope adds new entries to `all`.
    for (BlastListener* each : std::vector(all)) each->OnBlast(center, radius);
  }

  virtual void OnBlast(Vec2 center, double radius) = 0;

 protected:
  ~BlastListener() = default;
};

}  // namespace quill
