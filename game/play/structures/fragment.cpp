#include "game/play/structures/fragment.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

#include "engine/physics/collider.h"
#include "engine/render/sprite_pixels.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/structures/building_material.h"

namespace quill {

COMPONENT(Fragment);

namespace {

constexpr double toothLength = 0.35;
constexpr double toothDepth = 0.09;
constexpr double bandDepth = 0.16;
constexpr double tornInk = 0.1;
// How far a fragment's picture extends beyond its outline. At the edge of the whole object, the picture
// includes the drawn contour. At a seam, it covers the gap between two fragments.
constexpr double beyondContour = 0.15;
constexpr double beyondSeam = 0.02;

Polygon OutlineOf(const SceneObject& object, const Rect& picture) {
  Polygon outline{picture.min, {picture.max.x, picture.min.y}, picture.max, {picture.min.x, picture.max.y}};
  if (const auto* polygon = object.Get<PolygonCollider>(); polygon && polygon->Points().size() >= 3) {
    outline = polygon->Points();
    for (Vec2& corner : outline) corner += polygon->Offset();
  } else if (const auto* box = object.Get<BoxCollider>()) {
    const Vec2 half = box->Size() / 2;
    outline = {-half, {half.x, -half.y}, half, {-half.x, half.y}};
    for (Vec2& corner : outline) corner += box->Offset();
  }
  if (Area(outline) < 0) std::ranges::reverse(outline);
  return outline;
}

// Approximate radius of the inscribed circle.
double InnerRadius(const Polygon& outline) {
  double around = 0;
  for (std::size_t i = 0; i < outline.size(); ++i)
    around += Distance(outline[i], outline[(i + 1) % outline.size()]);
  return 2 * Area(outline) / around;
}

// Adds the zigzag of a torn side. The zigzag is the same in both directions, so that the two fragments at a
// cut match.
void AddZigzag(Polygon& line, Vec2 from, Vec2 to, int fromNumber, int toNumber) {
  const bool turned = fromNumber > toNumber;
  const Vec2 start = turned ? to : from, end = turned ? from : to;
  const double length = Distance(from, to);
  const int teeth = std::max(2, static_cast<int>(std::lround(length / toothLength)));
  const Vec2 aside = (end - start).Normalized().Perpendicular() * std::min(toothDepth, length / 10);
  for (int i = 1; i < teeth; ++i) {
    const int tooth = turned ? teeth - i : i;
    const double crooked = ((fromNumber + toNumber + tooth * 7) % 5 - 2) * 0.08;
    line.push_back(Lerp(start, end, (tooth + crooked) / teeth) + aside * (tooth % 2 ? 1 : -1));
  }
}

// Sides as pairs of corner numbers. Two neighbors list their shared side in opposite directions.
using Sides = std::set<std::pair<int, int>>;

void AddSides(Sides& sides, const Corners& piece) {
  for (std::size_t i = 0; i < piece.size(); ++i) sides.insert({piece[i], piece[(i + 1) % piece.size()]});
}

bool HasNeighbor(const Sides& sides, const Corners& piece, std::size_t side) {
  return sides.count({piece[(side + 1) % piece.size()], piece[side]}) > 0;
}

// Outward offset of each corner on the object's contour, the same for all fragments that share the corner.
std::vector<Vec2> OutwardCornerOffsets(const Fragments& fragments, const Sides& sides) {
  std::vector<Vec2> normals(fragments.points.size()), offsets(fragments.points.size());
  for (const auto& [from, to] : sides) {
    if (sides.count({to, from})) continue;
    const Vec2 normal = -(fragments.points[to] - fragments.points[from]).Normalized().Perpendicular();
    for (const int corner : {from, to}) {
      const Vec2 other = normals[corner];
      offsets[corner] = other == Vec2{} ? normal : (other + normal) / std::max(0.5, 1 + Dot(other, normal));
      normals[corner] = normal;
    }
  }
  return offsets;
}

SceneObject& AddPart(SceneObject& whole, Vec2 place) {
  SceneObject& part = SceneObject::Create(whole.name + " piece", &whole);
  part.SetActive(false);
  part.tag = whole.tag;
  part.SetLocalPosition(place);
  return part;
}

void AddColliderAndMesh(SceneObject& part, const SceneObject& whole, Polygon outline) {
  auto& collider = part.Add<PolygonCollider>();
  collider.SetPoints(std::move(outline));
  if (const auto* like = whole.Get<Collider>()) {
    collider.SetFriction(like->Friction());
    collider.SetBounce(like->Bounce());
  }
  auto& mesh = part.Add<MeshRenderer>();
  if (const auto* like = whole.Get<SpriteRenderer>()) {
    mesh.color = like->color;
    mesh.order = like->order;
  }
}

}  // namespace

std::vector<SceneObject*> Fragment::CutUp(SceneObject& object, const Cut& cut) {
  const auto* renderer = object.Get<SpriteRenderer>();
  const Sprite* sprite = cut.sprite;
  if (!sprite) return {};
  const Rect picture = renderer ? renderer->LocalBounds() : sprite->box;
  // The renderer may scale or flip the sprite.
  const Vec2 scale{sprite->Size().x / picture.Size().x * (renderer && renderer->flipX ? -1 : 1),
                   sprite->Size().y / picture.Size().y * (renderer && renderer->flipY ? -1 : 1)};
  const Polygon whole = OutlineOf(object, picture);
  Fragments fragments =
      cut.inCells ? CutIntoCells(whole, cut.extraPoints) : CutIntoTriangles(whole, cut.extraPoints);
  for (int i = 0; i < cut.timesToCutAgain; ++i) fragments = CutAgain(fragments);
  Sides sides;
  for (const Corners& piece : fragments.pieces) AddSides(sides, piece);
  const std::vector<Vec2> outwardOffsets = OutwardCornerOffsets(fragments, sides);

  std::vector<SceneObject*> made;
  for (std::size_t i = 0; i < fragments.pieces.size(); ++i) {
    Polygon outline = fragments.Outline(static_cast<int>(i));
    const Vec2 middle = Centroid(outline), fromCenter = middle - picture.Center();
    for (Vec2& corner : outline) corner = corner - middle;
    SceneObject& part = AddPart(object, middle);
    auto& fragment = part.Add<Fragment>();
    fragment.outline = outline;
    fragment.corners = fragments.pieces[i];
    for (std::size_t side = 0; side < fragment.corners.size(); ++side) {
      fragment.outwards.push_back(outwardOffsets[fragment.corners[side]] * beyondContour);
      fragment.inner.push_back(HasNeighbor(sides, fragment.corners, side));
    }
    fragment.sprite = sprite;
    fragment.spriteScale = scale;
    fragment.spriteOffset = sprite->box.Center() + Vec2{fromCenter.x * scale.x, fromCenter.y * scale.y};
    AddColliderAndMesh(part, object, std::move(outline));
    made.push_back(&part);
  }
  return made;
}

std::vector<std::vector<SceneObject*>> Fragment::Islands(const std::vector<SceneObject*>& pieces) {
  std::vector<Corners> corners;
  for (const SceneObject* piece : pieces) {
    const auto* fragment = piece->Get<Fragment>();
    corners.push_back(fragment ? fragment->corners : Corners{});
  }
  std::vector<std::vector<SceneObject*>> islands;
  for (const std::vector<int>& island : FindIslands(corners)) {
    islands.emplace_back();
    for (const int piece : island) islands.back().push_back(pieces[piece]);
  }
  return islands;
}

void Fragment::Join(SceneObject& group, const std::vector<SceneObject*>& pieces) {
  for (SceneObject* piece : pieces) {
    piece->SetParent(&group);
    piece->Get<PolygonCollider>()->SetPurpose(Collider::Purpose::QueriesOnly);
    piece->SetActive(true);
  }
  AddCombinedCollider(group, pieces);
  Draw(pieces);
}

void Fragment::OnParentChanged() {
  if (Object().Parent()) return;
  Get<PolygonCollider>()->SetPurpose(Collider::Purpose::Everything);
  std::vector<Side> alone;
  for (const bool isInner : inner) alone.push_back(isInner ? Side::Torn : Side::Contour);
  DrawWithSides(alone);
}

void Fragment::AddCombinedCollider(SceneObject& group, const std::vector<SceneObject*>& pieces) {
  std::vector<Vec2> points;
  std::map<int, int> numbers;  // from corner number to index in `points`
  std::vector<Corners> shapes;
  const Collider* like = nullptr;
  for (const SceneObject* piece : pieces) {
    const auto& fragment = *piece->Get<Fragment>();
    Corners& shape = shapes.emplace_back();
    for (std::size_t i = 0; i < fragment.corners.size(); ++i) {
      const auto [number, isNew] = numbers.try_emplace(fragment.corners[i], static_cast<int>(points.size()));
      if (isNew) points.push_back(group.ToLocal(piece->ToWorld(fragment.outline[i])));
      shape.push_back(number->second);
    }
    // Mirrored objects list their corners in reverse.
    if (piece->World().Determinant() < 0) std::ranges::reverse(shape);
    like = piece->Get<PolygonCollider>();
  }
  if (!like) return;
  std::vector<Outline> outlines;
  for (const Corners& shape : MergeToConvex(points, std::move(shapes))) {
    Outline& outline = outlines.emplace_back();
    for (const int corner : shape) outline.push_back(points[corner]);
  }
  group.SetLayer(like->Object().Layer());
  auto* solid = group.Get<PolygonCollider>();
  if (!solid) solid = &group.Add<PolygonCollider>();
  solid->SetPurpose(Collider::Purpose::SolidOnly);
  solid->SetFriction(like->Friction());
  solid->SetBounce(like->Bounce());
  solid->SetOutlines(std::move(outlines));
}

void Fragment::Draw(const std::vector<SceneObject*>& pieces) {
  Sides sides;
  for (const SceneObject* piece : pieces)
    if (const auto* fragment = piece->Get<Fragment>()) AddSides(sides, fragment->corners);

  for (const SceneObject* piece : pieces) {
    auto* fragment = piece->Get<Fragment>();
    if (!fragment) continue;
    std::vector<Side> kinds;
    for (std::size_t i = 0; i < fragment->corners.size(); ++i)
      kinds.push_back(!fragment->inner[i]                        ? Side::Contour
                      : HasNeighbor(sides, fragment->corners, i) ? Side::Seam
                                                                 : Side::Torn);
    fragment->DrawWithSides(kinds);
  }
}

Vec2 Fragment::ToSpriteCoordinates(Vec2 place) const {
  return spriteOffset + Vec2{place.x * spriteScale.x, place.y * spriteScale.y};
}

Vec2 Fragment::ClampToSprite(Vec2 place) const {
  const Rect& box = sprite->box;
  const Vec2 look = ToSpriteCoordinates(place);
  const Vec2 kept{std::clamp(look.x, box.min.x, box.max.x), std::clamp(look.y, box.min.y, box.max.y)};
  return place + Vec2{(kept.x - look.x) / spriteScale.x, (kept.y - look.y) / spriteScale.y};
}

Fragment::Edge Fragment::CreateEdge(const std::vector<Side>& kinds) const {
  const std::size_t count = outline.size();
  const std::vector<Vec2> inwards = Miters({outline, true});
  Edge edge{{{}, true}, {}};
  std::vector<Vec2>& points = edge.line.points;
  for (std::size_t i = 0; i < count; ++i) {
    const std::size_t previous = (i + count - 1) % count, next = (i + 1) % count;
    const bool isTornHere = kinds[i] == Side::Torn || kinds[previous] == Side::Torn;
    points.push_back(ClampToSprite(outline[i] + outwards[i] - inwards[i] * (isTornHere ? 0 : beyondSeam)));
    if (kinds[i] == Side::Torn) {
      // The torn line ends at the contour, not beyond it.
      if (outwards[i] != Vec2{}) points.push_back(outline[i]);
      AddZigzag(points, outline[i], outline[next], corners[i], corners[next]);
      if (outwards[next] != Vec2{}) points.push_back(outline[next]);
    }
    edge.isTorn.resize(points.size(), kinds[i] == Side::Torn);
  }
  return edge;
}

void Fragment::DrawWithSides(const std::vector<Side>& kinds) const {
  const Edge edge = CreateEdge(kinds);
  const std::vector<Vec2>& points = edge.line.points;
  MeshPart picture{.sprite = sprite}, band = ColorPart(BuildingMaterial::Of(Object()).torn), ink = InkPart();
  for (const Vec2 corner : points)
    picture.vertices.push_back(SpriteVertex(*sprite, corner, ToSpriteCoordinates(corner)));
  for (const Corners& triangle : Triangulate({&points, 1}))
    for (const int corner : triangle) picture.indices.push_back(static_cast<std::uint16_t>(corner));
  // Small loose fragments get a narrower band, since the usual one would cover them completely.
  const bool isLoose = std::ranges::find(kinds, Side::Seam) == kinds.end();
  const double depth = isLoose ? std::min(bandDepth, 0.45 * InnerRadius(outline)) : bandDepth;
  const AlphaPicture& alpha = AlphaOf(*sprite);
  std::size_t side = 0;
  for (const OutlineRun& torn : RunsWhere(edge.line, [&](Vec2 middle, Vec2) {
         return edge.isTorn[side++] &&
                (alpha.width == 0 || alpha.AlphaAt(ToSpriteCoordinates(middle)) >= halfAlpha);
       })) {
    AddBand(band, torn, depth, [&](Vec2 p) { return quill::Contains(points, p); });
    AddInk(ink, torn, std::min(tornInk, 0.7 * depth));
  }
  if (auto* mesh = Get<MeshRenderer>()) mesh->SetParts({std::move(picture), std::move(band), std::move(ink)});
}

bool Fragment::Touches(Vec2 center, double radius) const {
  Polygon placed;
  for (const Vec2 corner : outline) placed.push_back(Object().ToWorld(corner));
  return Contains(placed, center) || DistanceToOutline(placed, center) <= radius;
}

}  // namespace quill
