// Shows a stage of a level on a grid. Level designers see where everything is without playing, and which
// squares an object would cover after a change.
#pragma once

#include <array>
#include <deque>
#include <string>

#include "engine/data/polygon.h"
#include "game/devtools/node.h"

namespace quill {

class SceneObject;
class StyleManager;
struct Stage;

// The grid squares that a convex shape covers, row by row. Each is one unit wide.
std::vector<Coordinates> SquaresCoveredBy(const Polygon& convex);

class LevelPlan {
 public:
  explicit LevelPlan(const Stage& stage);

  // One character per square, in lower case for objects at an angle.
  std::string Text() const;
  void Draw(Pencil& pencil) const;  // draws everything except the ground

  // Moves the object on `square` by a number of rows and columns and rotates it around its center. A faint
  // copy stays at the old place. Returns the object, or null if the square is empty.
  SceneObject* Move(Coordinates square, Coordinates by, int degrees);

 private:
  static constexpr int columns = 76, rows = 32, lowestRow = -16;
  struct Thing {
    Node node;
    SceneObject* object;
  };

  void AddWithChildren(SceneObject& object);
  void AddGroundShapesOf(SceneObject& object);
  void Add(SceneObject* object, const std::vector<Polygon>& shapes, const std::string& name);
  void Enter(Node& node);
  void Leave(const Node& node);
  GridSquare* SquareAt(Coordinates square);

  const StyleManager& styles;
  int left;                  // number of the leftmost column
  std::deque<Thing> things;  // a deque, because the squares point to its elements
  std::array<std::array<GridSquare, columns>, rows> squares;
};

}  // namespace quill
