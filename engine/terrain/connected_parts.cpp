#include "engine/terrain/connected_parts.h"

#include <algorithm>
#include <limits>
#include <numeric>

namespace quill {

void ConnectedParts::Update(const PixelGrid& grid, const CellRect& changed) {
  CellRect cells = changed.ClippedTo(grid.All());
  if (tiles.empty()) {
    across = (grid.Width() + side - 1) / side;
    up = (grid.Height() + side - 1) / side;
    tiles.resize(std::size_t(across) * up);
    cells = grid.All();
  }
  if (cells.Empty()) return;
  for (int row = cells.bottom / side; row <= (cells.top - 1) / side; ++row)
    for (int column = cells.left / side; column <= (cells.right - 1) / side; ++column)
      Label(grid, column, row);
  NumberNodes();
  JoinTiles(grid);
  GatherParts(grid);
}

void ConnectedParts::Label(const PixelGrid& grid, int column, int row) {
  Tile& tile = tiles[row * across + column];
  const int left = column * side, bottom = row * side;
  const CellRect cells{left, bottom, std::min(left + side, grid.Width()),
                       std::min(bottom + side, grid.Height())};
  const int solid = grid.CountSolid(cells);
  tile.labels.clear();
  tile.counts.clear();
  if (solid == (cells.right - left) * (cells.top - bottom))
    tile.counts.push_back(solid);
  else if (solid > 0)
    LabelPieces(grid, cells, tile);
}

// Labels every connected piece by flood fill.
void ConnectedParts::LabelPieces(const PixelGrid& grid, const CellRect& cells, Tile& tile) {
  tile.labels.assign(side * side, 0);
  std::vector<int> open;
  const auto isUnlabeled = [&](int x, int y) {
    return x >= 0 && y >= 0 && x < cells.right - cells.left && y < cells.top - cells.bottom &&
           !tile.labels[y * side + x] && grid.IsSolid(cells.left + x, cells.bottom + y);
  };
  const auto spread = [&](int x, int y) {
    if (!isUnlabeled(x, y)) return;
    tile.labels[y * side + x] = static_cast<std::uint16_t>(tile.counts.size());
    open.push_back(y * side + x);
  };
  for (int start = 0; start < side * side; ++start) {
    if (!isUnlabeled(start % side, start / side)) continue;
    tile.counts.push_back(0);
    spread(start % side, start / side);
    while (!open.empty()) {
      const int x = open.back() % side, y = open.back() / side;
      open.pop_back();
      ++tile.counts.back();
      spread(x - 1, y);
      spread(x + 1, y);
      spread(x, y - 1);
      spread(x, y + 1);
    }
  }
}

int ConnectedParts::RootOf(int node) {
  while (joinedTo[node] != node) node = joinedTo[node] = joinedTo[joinedTo[node]];
  return node;
}

int ConnectedParts::NodeAt(int x, int y) const {
  if (x < 0 || y < 0 || x >= across * side || y >= up * side) return -1;
  const Tile& tile = tiles[y / side * across + x / side];
  const int label = LabelAt(tile, x % side, y % side);
  return label == 0 ? -1 : tile.firstNode + label - 1;
}

void ConnectedParts::NumberNodes() {
  int nodes = 0;
  for (Tile& tile : tiles) {
    tile.firstNode = nodes;
    nodes += static_cast<int>(tile.counts.size());
  }
  joinedTo.resize(nodes);
  std::iota(joinedTo.begin(), joinedTo.end(), 0);
}

void ConnectedParts::JoinTiles(const PixelGrid& grid) {
  const auto join = [&](const Tile& a, const Tile& b, int length, auto atA, auto atB) {
    if (a.counts.empty() || b.counts.empty()) return;
    const int last = a.labels.empty() && b.labels.empty() ? 1 : length;
    for (int i = 0; i < last; ++i) {
      const int labelA = atA(a, i), labelB = atB(b, i);
      if (labelA && labelB) joinedTo[RootOf(a.firstNode + labelA - 1)] = RootOf(b.firstNode + labelB - 1);
    }
  };
  const auto left = [this](const Tile& tile, int i) { return LabelAt(tile, 0, i); };
  const auto right = [this](const Tile& tile, int i) { return LabelAt(tile, side - 1, i); };
  const auto bottom = [this](const Tile& tile, int i) { return LabelAt(tile, i, 0); };
  const auto top = [this](const Tile& tile, int i) { return LabelAt(tile, i, side - 1); };
  for (int row = 0; row < up; ++row)
    for (int column = 0; column < across; ++column) {
      const Tile* tile = &tiles[row * across + column];
      if (column + 1 < across) join(*tile, tile[1], std::min(side, grid.Height() - row * side), right, left);
      if (row + 1 < up) join(*tile, tile[across], std::min(side, grid.Width() - column * side), top, bottom);
    }
}

void ConnectedParts::GatherParts(const PixelGrid& grid) {
  parts.clear();
  partOfNode.assign(joinedTo.size(), -1);
  for (int row = 0; row < up; ++row)
    for (int column = 0; column < across; ++column) {
      const Tile& tile = tiles[row * across + column];
      for (std::size_t i = 0; i < tile.counts.size(); ++i) {
        const int node = tile.firstNode + static_cast<int>(i), root = RootOf(node);
        if (partOfNode[root] < 0) {
          partOfNode[root] = static_cast<int>(parts.size());
          parts.emplace_back();
        }
        partOfNode[node] = partOfNode[root];
        Part& part = parts[partOfNode[node]];
        part.cellCount += tile.counts[i];
        part.cells.Include(
            CellRect{column * side, row * side, (column + 1) * side, (row + 1) * side}.ClippedTo(grid.All()));
      }
    }
  const auto touch = [this](int x, int y, Edge edge) {
    if (const int part = PartAt(x, y); part >= 0) parts[part].touches[edge] = true;
  };
  for (int x = 0; x < grid.Width(); ++x) {
    touch(x, 0, Bottom);
    touch(x, grid.Height() - 1, Top);
  }
  for (int y = 0; y < grid.Height(); ++y) {
    touch(0, y, Left);
    touch(grid.Width() - 1, y, Right);
  }
}

int ConnectedParts::PartAt(int x, int y) const {
  const int node = NodeAt(x, y);
  return node < 0 ? -1 : partOfNode[node];
}

bool ConnectedParts::Touches(int part, int x, int y) const {
  return PartAt(x, y) == part || PartAt(x - 1, y) == part || PartAt(x + 1, y) == part ||
         PartAt(x, y - 1) == part || PartAt(x, y + 1) == part;
}

int ConnectedParts::PartNearestTo(Vec2 point, const PixelGrid& grid) const {
  int nearest = 0;
  double distance = std::numeric_limits<double>::max();
  for (int y = 0; y < grid.Height(); ++y)
    for (int x = 0; x < grid.Width(); ++x) {
      const double away = (grid.CenterOf(x, y) - point).LengthSquared();
      if (away >= distance || PartAt(x, y) < 0) continue;
      distance = away;
      nearest = PartAt(x, y);
    }
  return nearest;
}

PixelGrid ConnectedParts::Take(int part, const PixelGrid& from) const {
  const CellRect box = parts[part].cells.Grown(1).ClippedTo(from.All());
  CellRect used;
  for (int y = box.bottom; y < box.top; ++y)
    for (int x = box.left; x < box.right; ++x)
      if (PartAt(x, y) == part) used.Include({x, y, x + 1, y + 1});
  used = used.Grown(1).ClippedTo(from.All());
  PixelGrid taken(from.AreaOf(used).min, used.right - used.left, used.top - used.bottom);
  for (int y = used.bottom; y < used.top; ++y)
    for (int x = used.left; x < used.right; ++x) {
      const int own = PartAt(x, y);
      if (own == part || (own < 0 && Touches(part, x, y)))
        taken.SetOriginal(x - used.left, y - used.bottom, from.AlphaOfCell(x, y));
    }
  return taken;
}

}  // namespace quill
