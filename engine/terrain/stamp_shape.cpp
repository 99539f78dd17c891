#include "engine/terrain/stamp_shape.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>

#include "engine/render/sprite.h"
#include "engine/render/sprite_pixels.h"

namespace quill {

namespace {

constexpr double solidShare = 0.6;  // of the frame's width

// Opaque in the solid part, then fading out over a sixteenth of the frame.
std::shared_ptr<const StampShape::Pixels> RoundHole() {
  auto pixels = std::make_shared<StampShape::Pixels>();
  constexpr int side = StampShape::Pixels::side;
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      const double distance = std::hypot((x + 0.5) / side - 0.5, (y + 0.5) / side - 0.5);
      pixels->alpha[y * side + x] =
          static_cast<std::uint8_t>(std::clamp(255 * (0.5 + (solidShare / 2 - distance) * 16), 0.0, 255.0));
    }
  pixels->FindUsedArea();
  return pixels;
}

// The picture may have lost its empty margin, so the frame is reconstructed from the solid part.
std::shared_ptr<const StampShape::Pixels> ShapeOf(const AlphaPicture& picture) {
  Rect solid{{INFINITY, INFINITY}, {-INFINITY, -INFINITY}};
  const Vec2 pixel = {picture.box.Size().x / picture.width, picture.box.Size().y / picture.height};
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) {
      if (picture.alpha[std::size_t(y) * picture.width + x] < 128) continue;
      const Vec2 at{picture.box.min.x + x * pixel.x, picture.box.max.y - y * pixel.y};
      solid = {{std::min(solid.min.x, at.x), std::min(solid.min.y, at.y - pixel.y)},
               {std::max(solid.max.x, at.x + pixel.x), std::max(solid.max.y, at.y)}};
    }
  auto pixels = std::make_shared<StampShape::Pixels>();
  if (solid.min.x > solid.max.x) return pixels;
  constexpr int side = StampShape::Pixels::side;
  const double frame = std::max(solid.Size().x, solid.Size().y) / solidShare;
  const Vec2 corner = solid.Center() - Vec2{frame, frame} / 2;
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x)
      pixels->alpha[y * side + x] =
          static_cast<std::uint8_t>(picture.AlphaAt(corner + Vec2{x + 0.5, y + 0.5} * (frame / side)));
  pixels->FindUsedArea();
  return pixels;
}

}  // namespace

void StampShape::Pixels::FindUsedArea() {
  int left = side, bottom = side, right = 0, top = 0;
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      if (alpha[y * side + x] == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      bottom = std::min(bottom, y);
      top = std::max(top, y + 1);
    }
  // Interpolation between samples extends the shape by half a sample.
  const auto share = [](double sample) { return std::clamp(sample / side, 0.0, 1.0); };
  used =
      left < right ? Rect{{share(left - 1), share(bottom - 1)}, {share(right + 1), share(top + 1)}} : Rect{};
}

const StampShape::Pixels& StampShape::LoadPixels() const {
  static std::map<std::string, std::shared_ptr<const Pixels>, std::less<>> shapes;  // by sprite
  auto& pixels = shapes[sprite];
  if (!pixels) {
    const auto* found = Sprites::Find(sprite);
    const AlphaPicture* picture = found ? &AlphaOf(*found) : nullptr;
    pixels = picture && picture->width > 0 ? ShapeOf(*picture) : RoundHole();
  }
  return *pixels;
}

}  // namespace quill
