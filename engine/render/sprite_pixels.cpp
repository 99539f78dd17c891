#include "engine/render/sprite_pixels.h"

#include <cmath>
#include <map>

#include "engine/render/sprite.h"
#include "engine/render/texture.h"

namespace quill {

double AlphaPicture::AlphaAt(Vec2 point) const {
  if (width == 0) return 0;
  const double x = (point.x - box.min.x) / box.Size().x * width - 0.5;
  const double y = (box.max.y - point.y) / box.Size().y * height - 0.5;
  const int column = static_cast<int>(std::floor(x)), row = static_cast<int>(std::floor(y));
  const auto at = [&](int px, int py) {
    return px < 0 || py < 0 || px >= width || py >= height ? 0 : alpha[std::size_t(py) * width + px];
  };
  const double right = x - column, down = y - row;
  return (at(column, row) * (1 - right) + at(column + 1, row) * right) * (1 - down) +
         (at(column, row + 1) * (1 - right) + at(column + 1, row + 1) * right) * down;
}

const AlphaPicture& AlphaOf(const Sprite& sprite) {
  static std::map<std::string, AlphaPicture> known;
  const auto [found, isNew] = known.try_emplace(sprite.name);
  AlphaPicture& picture = found->second;
  if (!isNew || !sprite.texture) return picture;
  const Texture& page = *sprite.texture;
  const auto pixel = [](float share, int side) { return static_cast<int>(std::lround(share * side)); };
  const int left = pixel(sprite.uv.left, page.Width()), top = pixel(sprite.uv.top, page.Height());
  const Picture part = page.ReadFile(left, top, pixel(sprite.uv.right, page.Width()) - left,
                                     pixel(sprite.uv.bottom, page.Height()) - top);
  picture.width = part.width;
  picture.height = part.height;
  picture.box = sprite.box;
  for (std::size_t i = 3; i < part.pixels.size(); i += 4) picture.alpha.push_back(part.pixels[i]);
  return picture;
}

}  // namespace quill
