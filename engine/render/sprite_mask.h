// Where it lies, pictures with a mask interaction show, or hide. Below a SortingGroup it counts for that
// group alone. A mask is cut out of them while they are listed for drawing, so it costs the screen nothing.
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
  std::vector<Polygon> shape;      // or these convex pieces, in the object's units
  // It touches only orders above `backOrder` up to `frontOrder`.
  bool customRange = false;
  int frontOrder = 0;
  int backOrder = 0;

  bool Covers(const Renderer& renderer) const;
  void AddShapes(std::vector<Polygon>& shapes) const;  // as they lie in the world

  Rect Bounds() const override;
  void Draw(DrawList&) const override {}
};

}  // namespace quill
