// An object on the grid of a level plan: the squares that it covers, and its appearance.
#pragma once

#include <string>
#include <vector>

#include "engine/data/color.h"
#include "engine/data/vec2.h"

namespace quill {

class Pencil;

struct Coordinates {
  int Item1 = 0, Item2 = 0;  // row, column
  bool operator==(const Coordinates&) const = default;
};

struct NodeStyle {
  char sign = ' ';
  Color color;
};

struct Node {
  Node(Vec2 position, double squareSize, Vec2 size, const NodeStyle& style);

  void Drag(Vec2 delta) { rect = {rect.min + delta, rect.max + delta}; }
  void Rotate(int degrees, std::vector<Coordinates> occPositions);
  // Without `positions`, the object covers all squares from (row, col) on; `size` is the number of rows and
  // columns.
  void Setup(std::string name, const NodeStyle& nodeStyle, Vec2 size, int row, int col,
             bool isRotated = false, int degrees = 0, std::vector<Coordinates> positions = {});
  void Draw(Pencil& pencil) const;

  double drawSqureSize;
  Rect rect;  // before rotation
  NodeStyle style;
  std::string nodeName = "Sky";
  Vec2 nodeSize;
  int row = 0, col = 0;
  bool isRotated = false;
  int rotationDegrees = 0;
  std::vector<Coordinates> occupiedPositions;
  bool isHidden = false;  // drawn faintly, to mark where an object was before it moved

  bool operator==(const Node& other) const { return row == other.row && col == other.col; }
};

struct GridSquare {
  bool isOccupied = false;
  Node* redirectsTo = nullptr;  // the object that covers this square and isn't tilted
  bool isRotatedReference = false;
  Node* rotatedNodeReference = nullptr;  // the tilted object that covers this square
};

}  // namespace quill
