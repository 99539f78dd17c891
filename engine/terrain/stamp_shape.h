// What a blast cuts out of the ground: a soft-edged picture whose opaque part goes.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/vec2.h"
#include "engine/object/fields.h"

namespace quill {

class StampShape {
 public:
  StampShape() = default;  // a soft round hole over 60 % of its frame
  // A sprite's address: "ground/season-1/stamp". In templates, a field of this type is that text.
  explicit StampShape(std::string sprite) : sprite(std::move(sprite)) {}

  const std::string& Sprite() const { return sprite; }

  // Alpha from 0 to 255 over a square of side × side samples, the first row below.
  struct Pixels {
    static constexpr int side = 128;
    std::vector<std::uint8_t> alpha = std::vector<std::uint8_t>(side * side);
    // u and v run from 0 to 1 over the frame; outside there is nothing.
    int At(double u, double v) const;
  };
  const Pixels& Look() const;

 private:
  std::string sprite;
  mutable std::shared_ptr<const Pixels> pixels;  // read on first use
};

template <>
struct FieldTraits<StampShape> {
  static void Read(const Json& value, StampShape& field, ReadContext&) {
    field = StampShape(value.get<std::string>());
  }
  static void Copy(const StampShape& from, StampShape& to, const CopyContext&) { to = from; }
};

}  // namespace quill
