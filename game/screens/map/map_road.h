// The band of road that all levels of a map lie on.
#pragma once

#include <vector>

#include "engine/render/sprite.h"
#include "engine/ui/graphic.h"

namespace quill {

class MapRoad final : public Graphic {
 public:
  static void Describe(Type<MapRoad>& type);

  std::vector<Vec2> points;        // in the frame's own coordinates
  const Sprite* sprite = nullptr;  // a straight piece, repeated along the way

  void Draw(const UiBrush& brush, const Affine& place) const override;
};

}  // namespace quill
