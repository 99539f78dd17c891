// How a picture is changed beyond its colour. Every renderer has its own.
#pragma once

#include "engine/data/color.h"
#include "engine/data/names.h"
#include "engine/object/type.h"

namespace quill {

// What `amount` and `color` do:
//   Dissolve  1 whole … 0 gone; the edge glows in `color`
//   Flash     blends from the picture, 0, to its silhouette in `color`, 1
//   Grey      0 coloured … 1 grey
//   Fill      a liquid that stands in the lowest part, 0 to 1, of a sprite
//   Cutout    leaves away what is no more opaque than this
//   Glow      0 covers what lies behind … 1 only adds light to it
NAMED_ENUM(Shader, Plain, Dissolve, Flash, Grey, Fill, Cutout, Glow)

struct Material {
  static void Describe(Type<Material>& type);

  Shader shader = Shader::Plain;
  float amount = 1;
  Color color;

  bool operator==(const Material&) const = default;
};

}  // namespace quill
