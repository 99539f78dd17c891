#include "game/devtools/node.h"

#include "game/base/debug_drawable.h"
#include "game/devtools/level_editor_utilities.h"

namespace quill {

Node::Node(Vec2 position, double squareSize, Vec2 size, const NodeStyle& style)
    : drawSqureSize(squareSize), rect{position, position + size * squareSize}, style(style), nodeSize(size) {}

void Node::Rotate(int degrees, std::vector<Coordinates> occPositions) {
  rotationDegrees = (rotationDegrees + degrees) % 360;
  if (rotationDegrees == -180) rotationDegrees = 180;
  isRotated = rotationDegrees != 0;
  occupiedPositions = std::move(occPositions);
}

void Node::Setup(std::string name, const NodeStyle& nodeStyle, Vec2 size, int newRow, int newCol, bool turned,
                 int degrees, std::vector<Coordinates> positions) {
  style = nodeStyle;
  nodeName = std::move(name);
  nodeSize = size;
  row = newRow;
  col = newCol;
  isRotated = turned;
  rotationDegrees = degrees;
  rect.max = rect.min + size * drawSqureSize;
  occupiedPositions = std::move(positions);
  if (!occupiedPositions.empty()) return;
  for (int r = row; r < row + size.x; ++r)
    for (int c = col; c < col + size.y; ++c) occupiedPositions.push_back({r, c});
}

void Node::Draw(Pencil& pencil) const {
  const float strength = isHidden ? 0.3f : 1;
  const Color ink = style.color.WithAlpha(strength);
  std::array<Vec2, 4> corners = rect.Corners();
  for (Vec2& each : corners)
    each = LevelEditorUtilities::GetNewPoint(each, rect.Center(), rotationDegrees * degreesToRadians);
  pencil.DrawOutline(corners, ink);
}

}  // namespace quill
