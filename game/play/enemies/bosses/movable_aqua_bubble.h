// A bubble that floats on its own and blocks shots. Its first move is fast. Then it drifts about in its area
// until a shot bursts it or its lifetime ends.
#pragma once

#include "engine/data/vec2.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class MovableAquaBubble final : public Component {
 public:
  static void Describe(Type<MovableAquaBubble>& type);

  void MoveTo(const Rect& newBounds);

  void OnFrame() override;

 private:
  void Burst();
  void Vanish();
  Vec2 RandomPlace() const;

  double moveSpeed = 10, lifetime = 10;
  Rect bounds;
  Vec2 target;
  double speedFactor = 1;
};

}  // namespace quill
