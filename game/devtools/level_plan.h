// A stage on squared paper, so that whoever writes levels sees what stands where without playing up to it,
// and what a change would cover before writing it down.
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

// The squares of one unit that a shape reaches into, row by row.
std::vector<Coordinates> CoveredBy(const Polygon& convex);

class LevelPlan {
 public:
  explicit LevelPlan(const Stage& stage);

  // Each thing by its sign, in small letters where it leans.
  std::string Text() const;
  void Draw(Pencil& pencil) const;  // all but the ground

  // What covers a square is drawn somewhere else, so many rows and columns away and turned about its middle.
  // It leaves a shadow. Gives the object, or nothing where the square is free.
  SceneObject* Move(Coordinates square, Coordinates by, int degrees);

 private:
  static constexpr int columns = 76, rows = 32, lowestRow = -16;
  struct Thing {
    Node node;
    SceneObject* object;
  };

  void AddAll(SceneObject& object);
  void AddGround(SceneObject& object);
  void Add(SceneObject* object, const std::vector<Polygon>& shapes, const std::string& name);
  void Enter(Node& node);
  void Leave(const Node& node);
  GridSquare* At(Coordinates square);

  const StyleManager& styles;
  int left;                  // column
  std::deque<Thing> things;  // squares point to them
  std::array<std::array<GridSquare, columns>, rows> squares;
};

}  // namespace quill
