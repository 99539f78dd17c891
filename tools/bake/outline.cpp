#include "tools/bake/outline.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace quill::bake {

namespace {

constexpr int bends = 8;
constexpr int smallest = 72 * 72;       // pixels
constexpr double maxOfTheBox = 0.92;    // outlines that cover more of the picture aren't worth their vertices
constexpr int margin = 2;               // pixels that mipmaps may blend into the visible part
constexpr std::uint32_t invisible = 2;  // maximum alpha, of 255

// For each row or column, the number of empty pixels before the picture begins, seen from one side.
using Gaps = std::vector<double>;

template <class Opacity>
Gaps EmptyPixelsBeforePicture(int rows, int length, const Opacity& opacity) {
  Gaps gaps(rows, length);
  for (int row = 0; row < rows; ++row)
    for (int i = 0; i < length; ++i)
      if (opacity(row, i) > invisible) {
        gaps[row] = std::max(0, i - margin);
        break;
      }
  return gaps;
}

// Finds the line that cuts the largest empty area off one side of the picture. The line has evenly spaced
// bends. Returns the depth of each bend, which is its distance from that side in pixels. Uses dynamic
// programming: each bend lies at one of `levels` depths, and for each depth only the best line that ends
// there is extended.
std::vector<double> DepthsOfLargestEmptyMargin(const Gaps& gaps) {
  constexpr int levels = 128;
  struct Line {
    double area = 0;
    int before = 0;  // depth level of the previous bend
  };
  constexpr Line none{-1, 0};
  const double farthest = *std::ranges::max_element(gaps);
  const double step = static_cast<double>(gaps.size()) / bends;
  const auto depth = [&](int level) { return farthest * level / levels; };

  // Returns the greatest depth that the next bend may have if this bend has the depth `from`, or -1 if this
  // bend itself would touch the picture.
  const auto reach = [&](int bend, double from) {
    double most = farthest;
    const int last = std::min(static_cast<int>(gaps.size()) - 1, static_cast<int>((bend + 1) * step));
    for (int row = static_cast<int>(bend * step); row <= last; ++row)
      for (const int side : {0, 1}) {
        const double part = std::clamp((row + side) / step - bend, 0.0, 1.0);
        const double space = gaps[row] - from * (1 - part);
        if (space < 0) return -1.0;
        if (part > 0) most = std::min(most, space / part);
      }
    return most;
  };

  std::vector<std::array<Line, levels + 1>> best(bends + 1);
  for (int level = 0; level <= levels; ++level) best[0][level].area = depth(level) / 2;
  for (int i = 0; i < bends; ++i) {
    best[i + 1].fill(none);
    for (int from = 0; from <= levels; ++from) {
      if (best[i][from].area < 0) continue;
      const double most = reach(i, depth(from));
      for (int to = 0; to <= levels && depth(to) <= most; ++to) {
        const double area = best[i][from].area + depth(to) / (i + 1 < bends ? 1 : 2);
        if (area > best[i + 1][to].area) best[i + 1][to] = {area, from};
      }
    }
  }
  const auto& ends = best[bends];
  int level = static_cast<int>(std::ranges::max_element(ends, {}, &Line::area) - ends.begin());
  std::vector<double> line(bends + 1);
  for (int i = bends; i >= 0; level = best[i--][level].before) line[i] = depth(level);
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
  double minArea = maxOfTheBox;
  const auto consider = [&](bool isVertical, int length, const Gaps& near, const Gaps& far) {
    const std::vector<double> from = DepthsOfLargestEmptyMargin(near), to = DepthsOfLargestEmptyMargin(far);
    Outline outline{isVertical, {}};
    double area = 0;
    for (int i = 0; i <= bends; ++i) {
      const int start = static_cast<int>(from[i]), end = std::max(start, length - static_cast<int>(to[i]));
      outline.edges.insert(outline.edges.end(), {start, end});
      area += static_cast<double>(end - start) / length / (i % bends ? bends : 2 * bends);
    }
    if (area >= minArea) return;
    minArea = area;
    best = std::move(outline);
  };
  consider(true, width, EmptyPixelsBeforePicture(height, width, [&](int y, int x) { return opacity(x, y); }),
           EmptyPixelsBeforePicture(height, width, [&](int y, int x) { return opacity(width - 1 - x, y); }));
  consider(false, height,
           EmptyPixelsBeforePicture(width, height, [&](int x, int y) { return opacity(x, y); }),
           EmptyPixelsBeforePicture(width, height, [&](int x, int y) { return opacity(x, height - 1 - y); }));
  return best;
}

std::optional<int> RadiusOfHoleInRing(const Picture& picture) {
  constexpr double smallestHole = 0.4;  // share of the radius
  if (picture.width != picture.height || picture.width * picture.height < smallest) return std::nullopt;
  const double middle = picture.width / 2.0;
  double nearest = middle;
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) {
      if (picture.pixels[static_cast<std::size_t>(y) * picture.width + x] >> 24 <= invisible) continue;
      const double distance = std::hypot(x + 0.5 - middle, y + 0.5 - middle);
      if (distance > middle) return std::nullopt;
      nearest = std::min(nearest, distance);
    }
  const int hole = static_cast<int>(nearest) - margin;
  return hole > smallestHole * middle ? std::optional(hole) : std::nullopt;
}

std::optional<std::array<int, 2>> SolidRowsOf(const Picture& picture) {
  constexpr int narrowest = 1000, fewest = 24;
  if (picture.width < narrowest) return std::nullopt;
  const auto isSolid = [&](int row) {  // ignores the margins, which neighboring pictures overlap
    const auto first = picture.pixels.begin() + static_cast<std::ptrdiff_t>(row) * picture.width;
    return std::all_of(first + margin, first + picture.width - margin,
                       [](std::uint32_t pixel) { return pixel >> 24 == 255; });
  };
  std::array<int, 2> most{};
  for (int row = 0, start = 0; row < picture.height; ++row) {
    if (!isSolid(row)) start = row + 1;
    if (row - start > most[1] - most[0]) most = {start, row};
  }
  if (most[1] - most[0] < fewest) return std::nullopt;
  return std::array{most[0] + margin, most[1] - margin};
}

}  // namespace quill::bake
