#include "game/devtools/level_plan.h"

#include <algorithm>
#include <cmath>

#include "engine/data/convex_pieces.h"
#include "engine/physics/collider.h"
#include "engine/terrain/ground.h"
#include "game/base/tags.h"
#include "game/play/level/stage.h"

namespace quill {

namespace {

constexpr int columns = 76, rows = 32, lowestRow = -16;

Polygon ShapeOf(const Rect& rect) {
  const auto corners = rect.Corners();
  return {corners.begin(), corners.end()};
}

class Paper {
 public:
  explicit Paper(double middle) : left(static_cast<int>(std::floor(middle)) - columns / 2) {}

  // The shape is the object's own.
  void Draw(const SceneObject& object, Polygon shape, char sign) {
    for (Vec2& each : shape) each = object.ToWorld(each);
    if (Area(shape) < 0) std::ranges::reverse(shape);  // it was mirrored
    Draw(shape, sign);
  }

  void Draw(const Polygon& shape, char sign) {
    for (const Square& each : CoveredBy(shape)) {
      const int row = each.row - lowestRow, column = each.column - left;
      if (row >= 0 && row < rows && column >= 0 && column < columns) lines[row][column] = sign;
    }
  }

  std::string Text() const {
    std::string text;
    for (int row = rows - 1; row >= 0; --row)
      if (const auto end = lines[row].find_last_not_of(' ') + 1; end > 0 || !text.empty())
        text += lines[row].substr(0, end) + '\n';
    return text;
  }

 private:
  int left;
  std::vector<std::string> lines = std::vector(rows, std::string(columns, ' '));
};

// Without a tag, only what is solid counts.
std::vector<Polygon> ShapesOf(const SceneObject& object) {
  std::vector<Polygon> shapes;
  const auto add = [&](Vec2 middle, Vec2 size) {
    shapes.push_back(ShapeOf({middle - size / 2, middle + size / 2}));
  };
  for (const Collider* each : object.GetAll<Collider>()) {
    if (object.tag == Tag() && each->IsTrigger()) continue;
    if (const auto* box = dynamic_cast<const BoxCollider*>(each)) add(box->Offset(), box->Size());
    if (const auto* circle = dynamic_cast<const CircleCollider*>(each))
      add(circle->Offset(), Vec2{2, 2} * circle->Radius());
    if (const auto* polygon = dynamic_cast<const PolygonCollider*>(each))
      for (Polygon& piece : ConvexPieces({polygon->Outlines().begin(), polygon->Outlines().end()}))
        shapes.push_back(std::move(piece));
  }
  return shapes;
}

char SignOf(Tag tag) {
  return tag == Tags::Ground ? '#' : tag == Tags::Star ? '*' : tag == Tag() ? '+' : tag.Name()[0];
}

void DrawHill(const SceneObject& ground, const Polygon& back, Paper& paper) {
  const double foot = BoxOf(back).min.y;
  for (std::size_t i = 1; i < back.size(); ++i)
    paper.Draw(ground, {{back[i - 1].x, foot}, {back[i].x, foot}, back[i], back[i - 1]}, '#');
}

// What hangs on a tagged thing is part of it.
void DrawAll(const SceneObject& object, Paper& paper) {
  if (const auto* ground = object.Get<Ground>()) {
    for (const Rect& each : ground->blocks) paper.Draw(object, ShapeOf(each), '#');
    for (const Polygon& each : ground->hills) DrawHill(object, each, paper);
    for (const Rect& each : ground->holes) paper.Draw(object, ShapeOf(each), ' ');
    return;
  }
  const auto shapes = ShapesOf(object);
  for (const Polygon& each : shapes) paper.Draw(object, each, SignOf(object.tag));
  if (shapes.empty() || object.tag == Tag())
    for (const SceneObject* child : object.Children()) DrawAll(*child, paper);
}

}  // namespace

std::vector<Square> CoveredBy(const Polygon& convex) {
  constexpr double touch = 0.1;  // what reaches less far into a square leaves it free
  const Rect box = BoxOf(convex);
  std::vector<Square> squares;
  for (double y = std::floor(box.min.y); y < box.max.y; ++y) {
    const Polygon row = Clip(convex, {{box.min.x, y}, {box.max.x, y + 1}});
    if (row.size() < 3 || BoxOf(row).Size().y < touch) continue;
    const Rect reach = BoxOf(row);
    for (double x = std::floor(reach.min.x + touch); x < reach.max.x - touch; ++x)
      squares.push_back({static_cast<int>(y), static_cast<int>(x)});
  }
  return squares;
}

std::string PlanOf(const Stage& stage) {
  Paper paper(stage.cameraXPosition);
  for (const Ref<SceneObject>& each : {stage.ground, stage.stageParent})
    if (each) DrawAll(*each, paper);
  constexpr Vec2 postman{0.8, 4.5};
  const Vec2 feet = stage.FromCamera(stage.playerStand);
  paper.Draw(ShapeOf({feet - Vec2{postman.x, 0}, feet + postman}), 'P');
  return paper.Text();
}

}  // namespace quill
