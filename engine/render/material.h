// A renderer's shader effect and its parameters.
#pragma once

#include "engine/data/color.h"
#include "engine/data/names.h"
#include "engine/object/type.h"

namespace quill {

// How the shaders use `amount` and `color`:
//   Dissolve  1 whole … 0 gone; the burning edge glows in `color`
//   Flash     0 the picture … 1 its silhouette in `color`
//   Grey      0 colored … 1 gray
//   Fill      draws only the lower part of the sprite, 0 none … 1 all, like a liquid's level
//   Cutout    drops pixels whose alpha isn't above `amount`
//   Glow      0 normal blending … 1 additive
NAMED_ENUM(Shader, Plain, Dissolve, Flash, Grey, Fill, Cutout, Glow)

struct Material {
  static void Describe(Type<Material>& type);

  Shader shader = Shader::Plain;
  float amount = 1;
  Color color;

  bool operator==(const Material&) const = default;
};

}  // namespace quill
