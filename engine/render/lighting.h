// A camera's lighting: backlight and shade for ranges of drawing orders.
#pragma once

#include <array>

#include "engine/data/color.h"
#include "engine/data/vec2.h"

namespace quill {

struct Lighting {
  // A range of drawing orders, as set on top-level renderers and sorting groups.
  struct Orders {
    int lowest = 0, highest = -1;
    bool Has(int order) const { return order >= lowest && order <= highest; }
  };

  // Backlight, such as the moon's: renderers with these orders get a bright edge on the side of the light.
  Orders rimLitDrawOrders;
  Color rimColor;
  Vec2 toLight;  // towards the light; its length is the width of the bright edge

  // Renderers with these orders are in the shade: their colors are multiplied by `color`.
  struct Shade {
    Orders orders;
    Color color;
  };
  std::array<Shade, 3> shades;
  Color ShadeOf(int order) const {
    for (const Shade& each : shades)
      if (each.orders.Has(order)) return each.color;
    return {};
  }
};

}  // namespace quill
