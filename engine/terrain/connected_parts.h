// Finds the connected parts of a grid's solid cells. Diagonal neighbors aren't connected. Every tile labels
// the connected cells within it. These labels are nodes, which are joined across tile borders by union-find.
// Only changed tiles are labeled again.
#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/terrain/pixel_grid.h"

namespace quill {

class ConnectedParts {
 public:
  enum Edge { Bottom, Right, Top, Left };
  struct Part {
    int cellCount = 0;
    CellRect cells;                    // approximate: covers whole tiles
    std::array<bool, 4> touches = {};  // by `Edge`: true if the part reaches that edge of the grid
  };

  void Update(const PixelGrid& grid, const CellRect& changed);
  const std::vector<Part>& All() const { return parts; }
  int PartAt(int x, int y) const;              // index of the cell's part, or -1 if the cell isn't solid
  bool Touches(int part, int x, int y) const;  // true if the part contains the cell or one right beside it
  int PartNearestTo(Vec2 point, const PixelGrid& grid) const;
  // Copies a part to a grid of its own, including the soft cells along its edge.
  PixelGrid Take(int part, const PixelGrid& from) const;

 private:
  static constexpr int side = 32;

  struct Tile {
    std::vector<std::uint16_t> labels;  // one per cell, 0 if it isn't solid; no labels if all cells are alike
    std::vector<int> counts;            // number of cells per label
    int firstNode = 0;
  };
  void Label(const PixelGrid& grid, int column, int row);
  static void LabelPieces(const PixelGrid& grid, const CellRect& cells, Tile& tile);
  void NumberNodes();
  void JoinTiles(const PixelGrid& grid);
  void GatherParts(const PixelGrid& grid);
  int LabelAt(const Tile& tile, int x, int y) const {
    return tile.labels.empty() ? static_cast<int>(tile.counts.size()) : tile.labels[y * side + x];
  }
  int NodeAt(int x, int y) const;
  int RootOf(int node);

  int across = 0, up = 0;
  std::vector<Tile> tiles;
  std::vector<int> joinedTo;  // union-find parent of each node; a root points to itself
  std::vector<int> partOfNode;
  std::vector<Part> parts;
};

}  // namespace quill
