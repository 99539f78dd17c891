// Shows or hides renderers that have a `maskInteraction` where the mask covers them. Below a SortingGroup it
// only affects that group. Triangles are clipped on the CPU, so a mask adds no draw calls and no overdraw.
#pragma once

#include <vector>

#include "engine/data/polygon.h"
#include "engine/render/renderer.h"
#include "engine/render/sprite.h"

namespace quill {

class SpriteMask final : public Renderer {
 public:
  static void Describe(Type<SpriteMask>& type);

  const Sprite* sprite = nullptr;  // its outline is the mask
  std::vector<Polygon> shape;      // used without a sprite: convex polygons in local coordinates
  // With `customRange`, affects only renderers with backOrder < order <= frontOrder.
  bool customRange = false;
  int frontOrder = 0;
  int backOrder = 0;

  bool Covers(const Renderer& renderer) const;
  void AddShapes(std::vector<Polygon>& shapes) const;  // in world coordinates

  Rect Bounds() const override;
  void Draw(DrawList&) const override {}
};

}  // namespace quill
