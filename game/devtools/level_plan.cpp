#include "game/devtools/level_plan.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "engine/assets/assets.h"
#include "engine/data/convex_pieces.h"
#include "engine/physics/collider.h"
#include "engine/terrain/ground.h"
#include "game/base/tags.h"
#include "game/devtools/level_editor_utilities.h"
#include "game/devtools/style_manager.h"
#include "game/play/course/postmans_hill.h"
#include "game/play/level/stage.h"

namespace quill {

namespace {

Polygon ToPolygon(const Rect& rect) {
  const auto corners = rect.Corners();
  return {corners.begin(), corners.end()};
}

Polygon ToWorldSpace(const SceneObject& object, Polygon shape) {
  for (Vec2& each : shape) each = object.ToWorld(each);
  if (Area(shape) < 0) std::ranges::reverse(shape);  // mirrored objects have the opposite orientation
  return shape;
}

// Triggers only count if the object has a tag.
std::vector<Polygon> ColliderShapes(const SceneObject& object) {
  std::vector<Polygon> shapes;
  const auto add = [&](Vec2 middle, Vec2 size) {
    shapes.push_back(ToPolygon({middle - size / 2, middle + size / 2}));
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

std::vector<Coordinates> SquaresCoveredBy(const std::vector<Polygon>& shapes) {
  std::vector<Coordinates> all;
  for (const Polygon& each : shapes)
    for (const Coordinates square : SquaresCoveredBy(each))
      if (std::ranges::find(all, square) == all.end()) all.push_back(square);
  return all;
}

}  // namespace

std::vector<Coordinates> SquaresCoveredBy(const Polygon& convex) {
  constexpr double touch = 0.1;  // shapes that reach less far into a square don't cover it
  const Rect box = BoxOf(convex);
  std::vector<Coordinates> squares;
  for (double y = std::floor(box.min.y); y < box.max.y; ++y) {
    const Polygon row = Clip(convex, {{box.min.x, y}, {box.max.x, y + 1}});
    if (row.size() < 3 || BoxOf(row).Size().y < touch) continue;
    const Rect reach = BoxOf(row);
    for (double x = std::floor(reach.min.x + touch); x < reach.max.x - touch; ++x)
      squares.push_back({static_cast<int>(y), static_cast<int>(x)});
  }
  return squares;
}

LevelPlan::LevelPlan(const Stage& stage)
    : styles(*Assets::Template("PlanStyles"_template)->Prototype().Get<StyleManager>()),
      left(static_cast<int>(std::floor(stage.cameraXPosition)) - columns / 2) {
  for (const Ref<SceneObject>& each : {stage.ground, stage.stageParent})
    if (each) AddWithChildren(*each);
  if (const Polygon hill = PostmansHill::HillOutline(stage); !hill.empty())
    Add(nullptr, {{{hill.front().x, hill.back().y}, hill.back(), hill[1], hill.front()}}, "Ground");
  constexpr Vec2 postman{0.8, 4.5};
  const Vec2 feet = stage.FromCamera(stage.playerStand);
  Add(nullptr, {ToPolygon({feet - Vec2{postman.x, 0}, feet + postman})}, "Postman");
}

// Children of a tagged object are part of it and aren't added separately.
void LevelPlan::AddWithChildren(SceneObject& object) {
  if (object.Get<Ground>()) return AddGroundShapesOf(object);
  std::vector<Polygon> shapes = ColliderShapes(object);
  for (Polygon& each : shapes) each = ToWorldSpace(object, std::move(each));
  if (!shapes.empty()) Add(&object, shapes, object.tag == Tag() ? "Solid" : std::string(object.tag.Name()));
  if (shapes.empty() || object.tag == Tag())
    for (SceneObject* child : object.Children()) AddWithChildren(*child);
}

void LevelPlan::AddGroundShapesOf(SceneObject& object) {
  const Ground& ground = *object.Get<Ground>();
  std::vector<Polygon> shapes;
  for (const Rect& each : ground.blocks) shapes.push_back(ToWorldSpace(object, ToPolygon(each)));
  for (const Polygon& back : ground.hills) {
    const double foot = BoxOf(back).min.y;
    for (std::size_t i = 1; i < back.size(); ++i)
      shapes.push_back(
          ToWorldSpace(object, {{back[i - 1].x, foot}, {back[i].x, foot}, back[i], back[i - 1]}));
  }
  Add(&object, shapes, "Ground");
  for (const Rect& each : ground.holes)
    for (const Coordinates square : SquaresCoveredBy(ToWorldSpace(object, ToPolygon(each))))
      if (GridSquare* hole = SquareAt(square)) *hole = {};
}

// A box collider keeps its size and rotation. Any other shape is replaced by its bounding box.
void LevelPlan::Add(SceneObject* object, const std::vector<Polygon>& shapes, const std::string& name) {
  Rect box = BoxOf(shapes.front());
  for (const Polygon& each : shapes)
    for (const Vec2 corner : each) box.Include(corner);
  int degrees = 0;
  if (const auto* plank = object && shapes.size() == 1 ? object->Get<BoxCollider>() : nullptr) {
    const Vec2 size = plank->Size(), scale = object->WorldScale();
    const Vec2 half{std::abs(size.x * scale.x) / 2, std::abs(size.y * scale.y) / 2};
    box = {box.Center() - half, box.Center() + half};
    degrees = static_cast<int>(std::lround(object->Angle()));
  }
  std::vector<Coordinates> covered = SquaresCoveredBy(shapes);
  if (covered.empty()) return;
  const NodeStyle style = styles.StyleOf(name);
  Node& node = things.emplace_back(Thing{Node(box.min, 1, box.Size(), style), object}).node;
  node.Setup(name, style, box.Size(), covered.front().Item1, covered.front().Item2, degrees != 0, degrees,
             covered);
  Enter(node);
}

GridSquare* LevelPlan::SquareAt(Coordinates square) {
  const int row = square.Item1 - lowestRow, column = square.Item2 - left;
  return row >= 0 && row < rows && column >= 0 && column < columns ? &squares[row][column] : nullptr;
}

void LevelPlan::Enter(Node& node) {
  const bool leans = node.rotationDegrees % 90 != 0;
  for (const Coordinates each : node.occupiedPositions) {
    GridSquare* square = SquareAt(each);
    if (!square) continue;
    (leans ? square->isRotatedReference : square->isOccupied) = true;
    (leans ? square->rotatedNodeReference : square->redirectsTo) = &node;
  }
}

void LevelPlan::Leave(const Node& node) {
  for (const Coordinates each : node.occupiedPositions) {
    GridSquare* square = SquareAt(each);
    if (square && square->redirectsTo == &node) square->isOccupied = false;
    if (square && square->rotatedNodeReference == &node) square->isRotatedReference = false;
  }
}

SceneObject* LevelPlan::Move(Coordinates square, Coordinates by, int degrees) {
  const GridSquare* from = SquareAt(square);
  if (!from || (!from->isOccupied && !from->isRotatedReference)) return nullptr;
  Node& node = from->isRotatedReference ? *from->rotatedNodeReference : *from->redirectsTo;
  Leave(node);
  Node shadow = node;
  shadow.isHidden = true;
  things.push_back({std::move(shadow), nullptr});
  node.Drag({static_cast<double>(by.Item2), static_cast<double>(by.Item1)});
  std::vector<Polygon> shapes;
  for (const Rect& each :
       LevelEditorUtilities::GetRotatedOccupiedRects(node.rect, node.rotationDegrees + degrees, 1))
    shapes.push_back(ToPolygon(each));
  node.Rotate(degrees, SquaresCoveredBy(shapes));
  Enter(node);
  return std::ranges::find_if(things, [&](const Thing& each) { return &each.node == &node; })->object;
}

std::string LevelPlan::Text() const {
  constexpr int rowMarks = 5, columnMarks = 10;
  std::string text;
  for (int row = rows - 1; row >= 0; --row) {
    std::string line(columns, ' ');
    for (int column = 0; column < columns; ++column) {
      const GridSquare& square = squares[row][column];
      if (square.isOccupied) line[column] = square.redirectsTo->style.sign;
      if (square.isRotatedReference)
        line[column] = static_cast<char>(std::tolower(square.rotatedNodeReference->style.sign));
    }
    const auto end = line.find_last_not_of(' ') + 1;
    if (end == 0 && text.empty()) continue;
    const int height = row + lowestRow;
    text +=
        fmt::format("{:>4} {}\n", height % rowMarks == 0 ? std::to_string(height) : "", line.substr(0, end));
  }
  std::string ruler(columns + columnMarks, ' ');
  for (int column = 0; column < columns; ++column)
    if (const std::string mark = std::to_string(column + left); (column + left) % columnMarks == 0)
      ruler.replace(column, mark.size(), mark);
  return text + "     " + ruler.substr(0, ruler.find_last_not_of(' ') + 1) + '\n';
}

void LevelPlan::Draw(Pencil& pencil) const {
  for (const Thing& each : things)
    if (each.node.style.color.a > 0) each.node.Draw(pencil);
}

}  // namespace quill
