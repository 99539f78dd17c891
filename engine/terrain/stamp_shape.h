// What a blast cuts out of the ground: a soft-edged picture whose opaque part goes.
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
  StampShape() = default;  // a soft round hole over 60 % of its frame
  // A sprite's address: "ground/meadow/stamp". In templates, a field of this type is that text.
  explicit StampShape(std::string sprite) : sprite(std::move(sprite)) {}

  const std::string& Sprite() const { return sprite; }

  // Alpha from 0 to 255 over a square of side × side samples, the first row below.
  struct Pixels {
    static constexpr int side = 128;
    std::vector<std::uint8_t> alpha = std::vector<std::uint8_t>(side * side);
    Rect used;  // where there are pixels; 0 to 1 over the frame
    void FindUsed();

    int At(double u, double v) const {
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
  const Pixels& Look() const;  // read when the first stamp of its sprite needs it

 private:
  std::string sprite;
};

template <>
struct FieldTraits<StampShape> {
  static void Read(const Json& value, StampShape& field, ReadContext& context) {
    SpriteName name;
    FieldTraits<SpriteName>::Read(value, name, context);
    field = StampShape(name);
    field.Look();  // or the first blast would have to wait for it
  }
  static void Copy(const StampShape& from, StampShape& to, const CopyContext&) { to = from; }
};

}  // namespace quill
