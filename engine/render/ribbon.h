// Draws a strip along a path, for lines and trails.
#pragma once

#include <span>

#include "engine/render/draw_list.h"

namespace quill {

struct RibbonPoint {
  Vec2 at;
  double width = 0;
  Color color;
};

Rect RibbonBounds(std::span<const RibbonPoint> points);
// The sprite is repeated along the strip. Without one, the strip is plain and has soft edges.
void DrawRibbon(DrawList& list, std::span<const RibbonPoint> points, const Sprite* sprite,
                const Material& material);

}  // namespace quill
