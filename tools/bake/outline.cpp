#include "tools/bake/outline.h"

#include <algorithm>
#include <cmath>

namespace quill::bake {

namespace {

constexpr int bends = 8;
constexpr int smallest = 96 * 96;       // pixels
constexpr double mostOfTheBox = 0.92;   // that a band worth its corners covers
constexpr int margin = 2;               // pixels that a smaller copy blends into what can be seen
constexpr std::uint32_t invisible = 2;  // of 255

// Where the picture begins in each of its rows or columns, from one side; its whole length where nothing is.
using Shore = std::vector<double>;

template <class Opacity>
Shore ShoreOf(int rows, int length, const Opacity& opacity) {
  Shore shore(rows, length);
  for (int row = 0; row < rows; ++row)
    for (int i = 0; i < length; ++i)
      if (opacity(row, i) > invisible) {
        shore[row] = std::max(0, i - margin);
        break;
      }
  return shore;
}

// A line with even bends that stays before the shore.
std::vector<double> LineBefore(const Shore& shore) {
  const double step = static_cast<double>(shore.size()) / bends;
  std::vector<double> line;
  for (int i = 0; i <= bends; ++i) {
    const auto at = static_cast<std::size_t>(std::lround(i * step));
    line.push_back(std::min(shore[std::min(at, shore.size() - 1)], shore[at > 0 ? at - 1 : 0]));
  }
  for (int i = 0; i < bends; ++i) {
    const auto past = [&] {  // how far this part of the line reaches beyond the shore
      double most = 0;
      const int last = std::min(static_cast<int>(shore.size()) - 1, static_cast<int>((i + 1) * step));
      for (int row = static_cast<int>(i * step); row <= last; ++row)
        for (const int side : {0, 1}) {
          const double part = std::clamp((row + side) / step - i, 0.0, 1.0);
          most = std::max(most, std::lerp(line[i], line[i + 1], part) - shore[row]);
        }
      return most;
    };
    while (const double most = past())
      for (const int end : {i, i + 1}) line[end] = std::max(0.0, line[end] - std::max(1.0, most));
  }
  return line;
}

}  // namespace

std::optional<Outline> OutlineOf(const Picture& picture) {
  const int width = picture.width, height = picture.height;
  if (picture.slice || picture.fill || width * height < smallest) return std::nullopt;
  const auto opacity = [&](int x, int y) {
    return picture.pixels[static_cast<std::size_t>(y) * width + x] >> 24;
  };
  std::optional<Outline> best;
  double leastArea = mostOfTheBox;
  const auto consider = [&](bool runsDown, int length, const Shore& near, const Shore& far) {
    const std::vector<double> from = LineBefore(near), to = LineBefore(far);
    Outline outline{runsDown, {}};
    double area = 0;
    for (int i = 0; i <= bends; ++i) {
      const int start = static_cast<int>(from[i]), end = std::max(start, length - static_cast<int>(to[i]));
      outline.edges.insert(outline.edges.end(), {start, end});
      area += static_cast<double>(end - start) / length / (i % bends ? bends : 2 * bends);
    }
    if (area >= leastArea) return;
    leastArea = area;
    best = std::move(outline);
  };
  consider(true, width, ShoreOf(height, width, [&](int y, int x) { return opacity(x, y); }),
           ShoreOf(height, width, [&](int y, int x) { return opacity(width - 1 - x, y); }));
  consider(false, height, ShoreOf(width, height, [&](int x, int y) { return opacity(x, y); }),
           ShoreOf(width, height, [&](int x, int y) { return opacity(x, height - 1 - y); }));
  return best;
}

}  // namespace quill::bake
