#include "game/devtools/reference_picture.h"

#include <png.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/render/texture.h"

namespace quill {

namespace {

constexpr int keptWidth = 400;
// The side of the compared squares, in pixels. They are so small that a character's missing arm noticeably
// changes a square's average color.
constexpr int side = 4;
constexpr double tolerance = 14;  // for the difference of two average colors, out of 255

struct Square {
  int left, top, right, bottom;
};
using Channels = std::array<double, 3>;

std::size_t PixelIndex(const Picture& picture, int x, int y) {
  return std::size_t{4} * (static_cast<std::size_t>(y) * picture.width + x);
}

Channels Average(const Picture& picture, const Square& square) {
  Channels average{};
  const int count = (square.right - square.left) * (square.bottom - square.top);
  for (int y = square.top; y < square.bottom; ++y)
    for (int x = square.left; x < square.right; ++x)
      for (std::size_t i = 0; i < average.size(); ++i)
        average[i] += picture.pixels[PixelIndex(picture, x, y) + i] / static_cast<double>(count);
  return average;
}

Picture Shrunk(const Picture& large) {
  Picture small{keptWidth, large.height * keptWidth / large.width, {}};
  const auto from = [&](int pixel) { return pixel * large.width / keptWidth; };
  for (int y = 0; y < small.height; ++y)
    for (int x = 0; x < small.width; ++x) {
      for (const double each : Average(large, {from(x), from(y), from(x + 1), from(y + 1)}))
        small.pixels.push_back(static_cast<std::uint8_t>(std::lround(each)));
      small.pixels.push_back(255);
    }
  return small;
}

Picture Load(const std::filesystem::path& file) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_file(&image, file.c_str())) return {};
  image.format = PNG_FORMAT_RGBA;
  Picture picture{static_cast<int>(image.width), static_cast<int>(image.height), {}};
  picture.pixels.resize(PNG_IMAGE_SIZE(image));
  png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr);
  return picture;
}

bool IsAlike(const Picture& a, const Picture& b, const Square& square) {
  const Channels one = Average(a, square), other = Average(b, square);
  return std::ranges::equal(one, other, [](double x, double y) { return std::abs(x - y) <= tolerance; });
}

std::vector<Square> DifferentSquares(const Picture& a, const Picture& b) {
  std::vector<Square> found;
  for (int y = 0; y < a.height; y += side)
    for (int x = 0; x < a.width; x += side)
      if (const Square square{x, y, std::min(x + side, a.width), std::min(y + side, a.height)};
          !IsAlike(a, b, square))
        found.push_back(square);
  return found;
}

// Draws the squares in white on black.
Picture Map(const std::vector<Square>& squares, int width, int height) {
  Picture map{width, height, std::vector<std::uint8_t>(std::size_t{4} * width * height)};
  for (std::size_t i = 3; i < map.pixels.size(); i += 4) map.pixels[i] = 255;
  for (const Square& each : squares)
    for (int y = each.top; y < each.bottom; ++y)
      std::fill_n(map.pixels.begin() + static_cast<std::ptrdiff_t>(PixelIndex(map, each.left, y)),
                  4 * (each.right - each.left), 255);
  return map;
}

}  // namespace

bool ReferencePicture::Save(const Picture& seen, const std::filesystem::path& file) {
  return Shrunk(seen).SavePng(file);
}

bool ReferencePicture::Matches(const Picture& seen, const std::filesystem::path& kept,
                               const std::filesystem::path& comparison) {
  const Picture now = Shrunk(seen);
  Picture all = Load(kept);
  if (all.width != now.width || all.height != now.height) {  // there is no reference yet
    now.SavePng(comparison);
    return false;
  }
  const std::vector<Square> differences = DifferentSquares(all, now);
  if (differences.empty()) return true;
  for (const Picture& each : {now, Map(differences, now.width, now.height)}) {
    all.pixels.insert(all.pixels.end(), each.pixels.begin(), each.pixels.end());
    all.height += each.height;
  }
  all.SavePng(comparison);
  return false;
}

}  // namespace quill
