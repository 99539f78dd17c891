// Tells which solid cells of a grid hang together, side by side. Each tile labels what hangs together within
// it; these labels are nodes, joined over the tiles' borders. Only tiles that changed are labelled again.
#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/terrain/pixel_grid.h"

namespace quill {

class Parts {
 public:
  enum Edge { Bottom, Right, Top, Left };
  struct Part {
    int cellCount = 0;
    CellRect cells;                    // roughly: whole tiles
    std::array<bool, 4> touches = {};  // by edge of the grid: a solid cell lies in its last row or column
  };

  void Update(const PixelGrid& grid, const CellRect& changed);
  const std::vector<Part>& All() const { return parts; }
  int At(int x, int y) const;                  // the number of a cell's part; -1 where nothing is solid
  bool Touches(int part, int x, int y) const;  // one of its cells is this one or lies beside it
  int NearestTo(Vec2 point, const PixelGrid& grid) const;
  // Cuts a part out into a grid of its own, with the soft cells along its edge.
  PixelGrid Take(int part, const PixelGrid& from) const;

 private:
  static constexpr int side = 32;

  struct Tile {
    std::vector<std::uint16_t> labels;  // from 1 on; empty where the whole tile has one label
    std::vector<int> counts;            // cells of each label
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
  std::vector<int> joinedTo;  // another node of the same part; itself for one of them
  std::vector<int> partOfNode;
  std::vector<Part> parts;
};

}  // namespace quill
