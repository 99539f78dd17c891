// Draws the road that connects the levels of a map.
#pragma once

#include <vector>

#include "engine/render/sprite.h"
#include "engine/ui/graphic.h"

namespace quill {

class MapRoad final : public Graphic {
 public:
  static void Describe(Type<MapRoad>& type);

  std::vector<Vec2> points;        // in the frame's local coordinates
  const Sprite* sprite = nullptr;  // a straight piece, repeated along the road

  void Draw(const UiBrush& brush, const Affine& transform) const override;
};

}  // namespace quill
