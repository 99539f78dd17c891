// The pixels of a destructible sprite: their current alpha and the original one.
#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "engine/data/affine.h"
#include "engine/terrain/stamp_shape.h"
#include "engine/terrain/terrain.h"
#include "engine/terrain/tracer.h"

namespace quill {

// A rectangle of cells. `right` and `top` are exclusive.
struct CellRect {
  int left = 0, bottom = 0, right = 0, top = 0;

  bool Empty() const { return left >= right || bottom >= top; }
  CellRect Grown(int by) const { return {left - by, bottom - by, right + by, top + by}; }
  CellRect ClippedTo(const CellRect& other) const;
  void Include(const CellRect& other);
};

class PixelGrid {
 public:
  static constexpr double cell = 0.1;
  static constexpr int tileSide = 32;  // in squares; each square connects the centers of 2 x 2 cells

  PixelGrid() = default;
  PixelGrid(Vec2 corner, int width, int height);

  int Width() const { return width; }
  int Height() const { return height; }
  Vec2 Corner() const { return corner; }
  void MoveTo(Vec2 newCorner) { corner = newCorner; }
  CellRect All() const { return {0, 0, width, height}; }
  Rect Area() const { return AreaOf(All()); }
  Rect AreaOf(const CellRect& cells) const;
  Vec2 CenterOf(int x, int y) const { return {corner.x + (x + 0.5) * cell, corner.y + (y + 0.5) * cell}; }
  int ColumnAt(double x) const { return static_cast<int>(std::floor((x - corner.x) / cell)); }
  int RowAt(double y) const { return static_cast<int>(std::floor((y - corner.y) / cell)); }

  // The grid has a border one cell wide (indices -1, width and height) with the alpha of adjacent ground.
  int AlphaOfCell(int x, int y) const { return current[Index(x, y)]; }
  int OriginalAlphaOfCell(int x, int y) const { return original[Index(x, y)]; }
  bool IsOriginal(const CellRect& cells) const;
  bool IsSolid(int x, int y) const { return AlphaOfCell(x, y) >= halfAlpha; }
  int CountSolid(const CellRect& cells) const;
  int CountLost() const;  // solid cells that were cut away
  bool Contains(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
  // Alpha at a point in the sprite's frame; 0 outside.
  int AlphaAt(Vec2 point) const;
  int OriginalAlphaAt(Vec2 point) const;

  void Set(int x, int y, int alpha) {
    current[Index(x, y)] = static_cast<std::uint8_t>(alpha);
    wasChanged[x + 1] = true;
  }
  void SetOriginal(int x, int y, int alpha);  // sets the current alpha, too
  // Makes a rectangle in the sprite's frame solid or empty.
  void Fill(const Rect& area, bool solid);

  // Cuts or restores cells. `transform` transforms from the stamp's frame (0 to 1 on both axes) to the
  // sprite's. Returns a rectangle that contains all changed cells.
  CellRect ApplyStamp(const StampShape::Pixels& shape, const Affine& transform, StampMode mode);

  // The last tile in a row or column also covers the remainder, so no tile is just a narrow strip.
  int TileColumns() const { return std::max(1, (width + 1) / tileSide); }
  int TileRows() const { return std::max(1, (height + 1) / tileSide); }
  int TileCount() const { return TileColumns() * TileRows(); }
  // The alpha of the cells at the corners of the tile's squares, including border cells.
  Samples TileSamples(int tile) const;
  // The range of tiles that overlap the given cells.
  CellRect TileRangeFor(const CellRect& cells) const;
  Samples AllSamples() const;

 private:
  std::size_t Index(int x, int y) const { return std::size_t(y + 1) * (width + 2) + (x + 1); }
  Samples SamplesFrom(int x, int y, int squaresAcross, int squaresUp) const;

  Vec2 corner;
  int width = 0, height = 0;
  std::vector<std::uint8_t> current, original;
  std::vector<bool> wasChanged;  // by column, including the border; stays true when the cells are restored
};

}  // namespace quill
