// The shape that a blast cuts out of the ground: a soft-edged picture, whose opaque part is removed.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/assets/names.h"
#include "engine/data/vec2.h"
#include "engine/object/fields.h"

namespace quill {

class StampShape {
 public:
  StampShape() = default;  // a soft round hole, 60% as wide as its frame
  // Takes a sprite's name, such as "ground/meadow/stamp". Templates write this name as the field's value.
  explicit StampShape(std::string sprite) : sprite(std::move(sprite)) {}

  const std::string& Sprite() const { return sprite; }

  // Alpha from 0 to 255 in side × side samples. The first row is the lowest.
  struct Pixels {
    static constexpr int side = 128;
    std::vector<std::uint8_t> alpha = std::vector<std::uint8_t>(side * side);
    Rect used;  // the part of the frame that isn't empty, 0 to 1
    void FindUsedArea();

    int AlphaAt(double u, double v) const {
      const double x = u * side - 0.5, y = v * side - 0.5;
      const int column = static_cast<int>(std::floor(x)), row = static_cast<int>(std::floor(y));
      if (column < 0 || row < 0 || column >= side - 1 || row >= side - 1) return 0;
      const int right = static_cast<int>((x - column) * 256), up = static_cast<int>((y - row) * 256);
      const std::uint8_t* p = &alpha[row * side + column];
      const int below = p[0] * (256 - right) + p[1] * right;
      const int above = p[side] * (256 - right) + p[side + 1] * right;
      return (below * (256 - up) + above * up) >> 16;
    }
  };
  const Pixels& LoadPixels() const;  // loaded on first use and cached by sprite

 private:
  std::string sprite;
};

template <>
struct FieldTraits<StampShape> {
  static void Read(const Json& value, StampShape& field, ReadContext& context) {
    SpriteName name;
    FieldTraits<SpriteName>::Read(value, name, context);
    field = StampShape(name);
    field.LoadPixels();  // load it now, so that the first blast doesn't have to wait
  }
  static void Copy(const StampShape& from, StampShape& to, const CopyContext&) { to = from; }
};

}  // namespace quill
