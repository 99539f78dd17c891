// How light falls on what stands in the scene. Orders are those in the scene, of a renderer or a whole group.
#pragma once

#include <array>

#include "engine/data/color.h"
#include "engine/data/vec2.h"

namespace quill {

struct Lighting {
  struct Orders {
    int lowest = 0, highest = -1;
    bool Has(int order) const { return order >= lowest && order <= highest; }
  };

  // Light from behind, such as the moon's: these have a bright edge on that side.
  Orders edged;
  Color edge;
  Vec2 way;  // towards the light, as long as the edge is wide

  // What lies in a shade, and what its colours are multiplied by.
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
