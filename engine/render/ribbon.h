// A band along a path, for lines and trails.
#pragma once

#include <span>

#include "engine/render/draw_list.h"

namespace quill {

struct RibbonPoint {
  Vec2 at;
  double width = 0;
  Color color;
};

enum class RibbonPicture { Repeated, Stretched };

Rect RibbonBounds(std::span<const RibbonPoint> points);
// Without a sprite the band has soft edges.
void DrawRibbon(DrawList& list, std::span<const RibbonPoint> points, const Sprite* sprite,
                RibbonPicture picture, const Material& material);

}  // namespace quill
