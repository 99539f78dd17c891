#include "engine/terrain/pixel_grid.h"

#include <algorithm>
#include <cmath>

namespace quill {

CellRect CellRect::ClippedTo(const CellRect& other) const {
  return {std::max(left, other.left), std::max(bottom, other.bottom), std::min(right, other.right),
          std::min(top, other.top)};
}

void CellRect::Include(const CellRect& other) {
  if (other.Empty()) return;
  *this = Empty() ? other
                  : CellRect{std::min(left, other.left), std::min(bottom, other.bottom),
                             std::max(right, other.right), std::max(top, other.top)};
}

PixelGrid::PixelGrid(Vec2 corner, int width, int height)
    : corner(corner),
      width(width),
      height(height),
      current(std::size_t(width + 2) * (height + 2)),
      original(current.size()),
      wasChanged(width + 2) {}

Rect PixelGrid::AreaOf(const CellRect& cells) const {
  return {{corner.x + cells.left * cell, corner.y + cells.bottom * cell},
          {corner.x + cells.right * cell, corner.y + cells.top * cell}};
}

int PixelGrid::AlphaAt(Vec2 point) const {
  const int x = ColumnAt(point.x), y = RowAt(point.y);
  return Contains(x, y) ? AlphaOfCell(x, y) : 0;
}

int PixelGrid::OriginalAlphaAt(Vec2 point) const {
  const int x = ColumnAt(point.x), y = RowAt(point.y);
  return Contains(x, y) ? OriginalAlphaOfCell(x, y) : 0;
}

int PixelGrid::CountSolid(const CellRect& cells) const {
  int solid = 0;
  for (int y = cells.bottom; y < cells.top; ++y) {
    const std::uint8_t* row = &current[Index(cells.left, y)];
    for (int x = 0; x < cells.right - cells.left; ++x) solid += row[x] >= halfAlpha;
  }
  return solid;
}

int PixelGrid::CountLost() const {
  int lost = 0;
  for (std::size_t i = 0; i < current.size(); ++i) lost += original[i] >= halfAlpha && current[i] < halfAlpha;
  return lost;
}

void PixelGrid::SetOriginal(int x, int y, int alpha) {
  original[Index(x, y)] = current[Index(x, y)] = static_cast<std::uint8_t>(alpha);
}

void PixelGrid::Fill(const Rect& area, bool solid) {
  const auto at = [](double place) { return static_cast<int>(std::lround(place / cell)); };
  const CellRect cells = CellRect{at(area.min.x - corner.x), at(area.min.y - corner.y),
                                  at(area.max.x - corner.x), at(area.max.y - corner.y)}
                             .ClippedTo(All());
  if (cells.Empty()) return;
  for (int y = cells.bottom; y < cells.top; ++y)
    for (std::vector<std::uint8_t>* each : {&original, &current})
      std::fill_n(&(*each)[Index(cells.left, y)], cells.right - cells.left, solid ? 255 : 0);
}

bool PixelGrid::IsOriginal(const CellRect& cells) const {
  const CellRect part = cells.ClippedTo(All());
  if (part.Empty()) return true;
  const auto columns = wasChanged.begin() + 1;
  if (std::find(columns + part.left, columns + part.right, true) == columns + part.right) return true;
  for (int y = part.bottom; y < part.top; ++y) {
    const auto from = static_cast<std::ptrdiff_t>(Index(part.left, y)), to = from + part.right - part.left;
    if (!std::equal(current.begin() + from, current.begin() + to, original.begin() + from)) return false;
  }
  return true;
}

CellRect PixelGrid::ApplyStamp(const StampShape::Pixels& shape, const Affine& transform, StampMode mode) {
  CellRect changed;
  if (transform.Determinant() == 0) return changed;
  // Only check the part of the frame in which the shape has pixels.
  const Rect& used = shape.used;
  std::array corners = used.Corners();
  for (Vec2& each : corners) each = transform.Point(each);
  const Rect box = BoxOf(corners);
  if (!box.Overlaps(Area())) return changed;
  const CellRect cells =
      CellRect{ColumnAt(box.min.x), RowAt(box.min.y), ColumnAt(box.max.x) + 1, RowAt(box.max.y) + 1}
          .ClippedTo(All());
  const Vec2 step = transform.InverseDirection({cell, 0});
  for (int y = cells.bottom; y < cells.top; ++y) {
    Vec2 at = transform.InversePoint(CenterOf(cells.left, y));
    std::uint8_t* now = &current[Index(cells.left, y)];
    const std::uint8_t* first = &original[Index(cells.left, y)];
    int firstChanged = -1, lastChanged = -1;
    for (int x = cells.left; x < cells.right; ++x, ++now, ++first, at += step) {
      if (*first == 0) continue;
      const int alpha = shape.AlphaAt(at.x, at.y);
      if (alpha == 0) continue;
      const int next = mode == StampMode::Cut ? std::min<int>(*now, 255 - alpha)
                                              : std::max<int>(*now, std::min<int>(*first, alpha));
      if (next == *now) continue;
      *now = static_cast<std::uint8_t>(next);
      if (firstChanged < 0) firstChanged = x;
      lastChanged = x;
    }
    if (firstChanged >= 0) changed.Include({firstChanged, y, lastChanged + 1, y + 1});
  }
  if (!changed.Empty())
    std::fill(wasChanged.begin() + 1 + changed.left, wasChanged.begin() + 1 + changed.right, true);
  return changed;
}

Samples PixelGrid::SamplesFrom(int x, int y, int squaresAcross, int squaresUp) const {
  return {&current[Index(x, y)], width + 2, squaresAcross, squaresUp, x, y, CenterOf(0, 0), cell};
}

Samples PixelGrid::TileSamples(int tile) const {
  const int column = tile % TileColumns(), row = tile / TileColumns();
  const int x = column * tileSide - 1, y = row * tileSide - 1;
  return SamplesFrom(x, y, column + 1 < TileColumns() ? tileSide : width - x,
                     row + 1 < TileRows() ? tileSide : height - y);
}

CellRect PixelGrid::TileRangeFor(const CellRect& cells) const {
  // A square lies between the centers of four cells, so each cell touches four squares, perhaps of different
  // tiles.
  const auto column = [this](int square) { return std::clamp(square / tileSide, 0, TileColumns() - 1); };
  const auto row = [this](int square) { return std::clamp(square / tileSide, 0, TileRows() - 1); };
  return {column(cells.left), row(cells.bottom), column(cells.right) + 1, row(cells.top) + 1};
}

Samples PixelGrid::AllSamples() const { return SamplesFrom(-1, -1, width + 1, height + 1); }

}  // namespace quill
