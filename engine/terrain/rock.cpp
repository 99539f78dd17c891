#include "engine/terrain/rock.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/data/convex_pieces.h"
#include "engine/data/log.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite.h"

namespace quill {

COMPONENT(Rock);

namespace {

constexpr double pictureSide = 12;  // size of the rock's picture, which repeats in both directions
constexpr double edgeLength = 6;    // length of the edges' picture, which repeats along the outline
constexpr double cornerSide = 1.2;  // size of the pictures for right-angled corners
constexpr int stepsOfACurve = 8;
constexpr double plainDensity = 48;  // the `fillDensity` at which the picture is `pictureSide` units wide
// How often the picture may repeat in one rock. Vertex indices have only 16 bits, and a rock that is huge
// because of a mistyped position would freeze the game.
constexpr double mostPictures = 4000;
constexpr double upwards = 0.7;  // edges are top edges if the y of their normal is above this
constexpr double gentle = 0.4;   // cracks start at edges whose normal has a y above this
constexpr double crackSpacing = 13;
constexpr double longestShoulder = 3;
constexpr double maxStray = 0.35;  // maximum distance of a boulder's outline from the collider's corners
constexpr double boulderInk = 0.14;

bool IsTop(Vec2 from, Vec2 to) { return (from - to).Normalized().Perpendicular().y > upwards; }

bool Has(const Polygon& corners, Vec2 corner) { return std::ranges::find(corners, corner) != corners.end(); }

// Marks right-angled corners with enough space on both sides for a corner picture.
std::vector<bool> WhichCornersHavePictures(const Polygon& polygon, const Polygon& sharp) {
  const std::size_t count = polygon.size();
  std::vector<bool> found(count);
  for (std::size_t i = 0; i < count; ++i) {
    const Vec2 in = polygon[i] - polygon[(i + count - 1) % count],
               out = polygon[(i + 1) % count] - polygon[i];
    found[i] = std::abs(Dot(in.Normalized(), out.Normalized())) < 0.02 && in.Length() > 2 * cornerSide &&
               out.Length() > 2 * cornerSide && !Has(sharp, polygon[i]);
  }
  return found;
}

// Replaces corners with curves that stay close to them.
Polygon Rounded(const Polygon& polygon, const Polygon& sharp) {
  const std::size_t count = polygon.size();
  Polygon round;
  for (std::size_t i = 0; i < count; ++i) {
    const Vec2 here = polygon[i], before = polygon[(i + count - 1) % count] - here,
               after = polygon[(i + 1) % count] - here;
    const Vec2 back = before.Normalized(), on = after.Normalized();
    // Distance between the corner and a curve that begins 1 unit before it.
    const double bend = (back + on).Length() / 4;
    if (bend < 0.005 || Has(sharp, here)) {
      round.push_back(here);
      continue;
    }
    const double shoulder =
        std::min({before.Length() / 2, after.Length() / 2, longestShoulder, maxStray / bend});
    const int steps = bend < 0.05 ? 2 : stepsOfACurve;
    for (int step = 0; step <= steps; ++step) {
      const double t = static_cast<double>(step) / steps;
      round.push_back(here + back * (shoulder * (1 - t) * (1 - t)) + on * (shoulder * t * t));
    }
  }
  // Where the curves of two neighboring corners take up the whole side between them, both contain the point
  // where they meet. Keep it only once.
  const auto isDouble = [](Vec2 a, Vec2 b) { return Distance(a, b) < 1e-6; };
  round.erase(std::unique(round.begin(), round.end(), isDouble), round.end());
  if (isDouble(round.front(), round.back())) round.pop_back();
  return round;
}

// Draws the repeating edge picture along an outline, except at corners that have their own picture.
// `edgeDepths` returns the edge's depth at both ends of a side, where 1 is the picture's full depth.
template <class EdgeDepths>
void AddEdgeStrip(MeshPart& part, const Polygon& polygon, const std::vector<bool>& hasPicture,
                  EdgeDepths edgeDepths) {
  constexpr double tiny = 1e-6;
  const std::vector<Vec2> miters = Miters({polygon, true});
  const auto cornerOf = [&](std::size_t i) { return !hasPicture.empty() && hasPicture[i] ? cornerSide : 0; };
  double along = 0;  // position in the edge's picture
  for (std::size_t i = 0; i < polygon.size(); ++i) {
    const std::size_t next = (i + 1) % polygon.size();
    const auto [first, last] = edgeDepths(i);
    const Vec2 direction = (polygon[next] - polygon[i]).Normalized();
    const double length = Distance(polygon[i], polygon[next]), end = length - cornerOf(next);
    double from = cornerOf(i);
    while (from < end - tiny) {
      const double to = std::min(end, from + edgeLength - along);
      if (first + last > 0) {
        const auto corner = static_cast<std::uint16_t>(part.vertices.size());
        for (const double at : {from, to}) {
          const Vec2 across = at == 0 ? miters[i] : at == length ? miters[next] : direction.Perpendicular();
          const double place = along + at - from, share = Lerp(first, last, at / length);
          for (const double depth : {part.sprite->box.max.y, part.sprite->box.min.y})
            part.vertices.push_back(SpriteVertex(*part.sprite,
                                                 polygon[i] + direction * at - across * (depth * share),
                                                 {edgeLength / 2 - place, depth}));
        }
        for (const int each : {0, 2, 3, 0, 3, 1})
          part.indices.push_back(static_cast<std::uint16_t>(corner + each));
      }
      along = std::fmod(along + to - from, edgeLength);
      if (edgeLength - along < tiny) along = 0;
      from = to;
    }
  }
}

// Near a sharp corner, bands and cracks would extend beyond the stone. Keeps only what is on the stone.
MeshPart ClipPartToStone(const MeshPart& part, const Polygon& stone, const std::vector<Polygon>& pieces) {
  MeshPart kept{.sprite = part.sprite};
  for (std::size_t i = 0; i < part.indices.size(); i += 3) {
    const auto corner = [&](std::size_t which) { return part.vertices[part.indices[i + which]]; };
    const MeshVertex a = corner(0), b = corner(1), c = corner(2);
    const Vec2 origin{a.x, a.y}, toB = Vec2{b.x, b.y} - origin, toC = Vec2{c.x, c.y} - origin;
    const auto add = [&](const Polygon& polygon) {
      const auto first = static_cast<std::uint16_t>(kept.vertices.size());
      for (const Vec2 point : polygon) {
        const double ofB = Cross(point - origin, toC) / Cross(toB, toC),
                     ofC = Cross(toB, point - origin) / Cross(toB, toC);
        kept.vertices.push_back({float(point.x), float(point.y),
                                 float(a.u + (b.u - a.u) * ofB + (c.u - a.u) * ofC),
                                 float(a.v + (b.v - a.v) * ofB + (c.v - a.v) * ofC)});
      }
      for (std::size_t last = 2; last < polygon.size(); ++last)
        for (const std::size_t each : {std::size_t{0}, last - 1, last})
          kept.indices.push_back(static_cast<std::uint16_t>(first + each));
    };
    const Polygon triangle{origin, origin + toB, origin + toC};
    if (Cross(toB, toC) == 0) continue;
    // Corners on the outline itself count as inside.
    if (std::ranges::all_of(triangle, [&, middle = Centroid(triangle)](Vec2 each) {
          return Contains(stone, Lerp(each, middle, 0.02));
        })) {
      add(triangle);
      continue;
    }
    for (const Polygon& piece : pieces) {
      Polygon shared = triangle;
      for (std::size_t side = 0; side < piece.size(); ++side)
        shared = PartBehindLine(shared, piece[side],
                                (piece[side] - piece[(side + 1) % piece.size()]).Perpendicular());
      add(shared);
    }
  }
  return kept;
}

}  // namespace

void RockPoint::Describe(Type<RockPoint>& type) {
  type.AddFields<&RockPoint::at, &RockPoint::leftTangent, &RockPoint::rightTangent, &RockPoint::isSharp>();
}

void Rock::Describe(Type<Rock>& type) {
  type.AddFields<&Rock::art, &Rock::outline, &Rock::block, &Rock::colliderOffset, &Rock::fillDensity>();
}

const Sprite* Rock::Art(const char* name) const { return Sprites::Find(art + "/" + name); }

void Rock::OnCreate() { Rebuild(); }

Polygon Rock::Flattened() const {
  Polygon polygon;
  for (std::size_t i = 0; i < outline.size(); ++i) {
    const RockPoint &from = outline[i], &to = outline[(i + 1) % outline.size()];
    polygon.push_back(from.at);
    if (from.rightTangent == Vec2{} && to.leftTangent == Vec2{}) continue;
    for (int step = 1; step < stepsOfACurve; ++step)
      polygon.push_back(Bezier(from.at, from.at + from.rightTangent, to.at + to.leftTangent, to.at,
                               double(step) / stepsOfACurve));
  }
  if (outline.empty() && block.Size() != Vec2{})
    for (const Vec2 corner : block.Corners()) polygon.push_back(corner);
  if (polygon.size() >= 3 && Area(polygon) < 0) std::ranges::reverse(polygon);
  return polygon;
}

Polygon Rock::PositionsOfSharpCorners() const {
  Polygon corners;
  for (const RockPoint& each : outline)
    if (each.isSharp) corners.push_back(each.at);
  return corners;
}

void Rock::Rebuild() {
  const Polygon polygon = Flattened();
  if (polygon.size() < 3) return;
  const Vec2 size = BoxOf(polygon).Size(), pictures = size / SizeOfRepeatedPicture();
  if (!(fillDensity > 0 && (pictures.x + 1) * (pictures.y + 1) <= mostPictures))
    throw std::runtime_error(
        fmt::format("rock of {:g} by {:g} units at density {:g} is too large", size.x, size.y, fillDensity));
  Polygon wider = polygon;
  const std::vector<Vec2> inwards = Miters({polygon, true});
  for (std::size_t i = 0; i < wider.size(); ++i) wider[i] -= inwards[i] * colliderOffset;
  auto* collider = Get<PolygonCollider>();
  if (!collider) collider = &Object().Add<PolygonCollider>();
  collider->SetPoints(std::move(wider));

  const Polygon drawn = Drawn();
  std::vector<MeshPart> parts{Fill(drawn)};
  if (HasCornerPictures())
    AddEdges(drawn, parts);
  else
    AddBoulderDetails(drawn, parts);
  auto* mesh = Get<MeshRenderer>();
  if (!mesh) mesh = &Object().Add<MeshRenderer>();
  mesh->SetParts(std::move(parts));
}

double Rock::SizeOfRepeatedPicture() const { return pictureSide * plainDensity / fillDensity; }

bool Rock::HasCornerPictures() const { return Sprites::Exists(art + "/rock-corner"); }

Polygon Rock::Drawn() const {
  return HasCornerPictures() ? Flattened() : Rounded(Flattened(), PositionsOfSharpCorners());
}

std::vector<Polygon> Rock::AreaInsideInk() const {
  Polygon inner = Drawn();
  const std::vector<Vec2> inwards = Miters({inner, true});
  for (std::size_t i = 0; i < inner.size(); ++i) inner[i] += inwards[i] * (boulderInk / 2);
  return SplitIntoConvex({&inner, 1});
}

MeshPart Rock::Fill(const Polygon& polygon) const {
  MeshPart part{.sprite = Art("rock")};
  const Rect& look = part.sprite->box;
  const double side = SizeOfRepeatedPicture();
  for (const Polygon& piece : SplitIntoConvex({&polygon, 1})) {
    const Rect box = BoxOf(piece);
    for (int row = std::floor(box.min.y / side); row * side < box.max.y; ++row)
      for (int column = std::floor(box.min.x / side); column * side < box.max.x; ++column) {
        const Vec2 corner{column * side, row * side};
        const Polygon shared = Clip(piece, {corner, corner + Vec2{side, side}});
        AddPolygon(part, shared, [&](Vec2 p) { return look.min + (p - corner) * (pictureSide / side); });
      }
  }
  return part;
}

// Right-angled corners have their own picture between the strips of their sides. Other corners are mitered.
void Rock::AddEdges(const Polygon& polygon, std::vector<MeshPart>& parts) const {
  const std::vector<bool> hasPicture = WhichCornersHavePictures(polygon, PositionsOfSharpCorners());
  for (const bool isTop : {false, true}) {
    MeshPart part{.sprite = Art(isTop ? "rock-edge-top" : "rock-edge")};
    AddEdgeStrip(part, polygon, hasPicture, [&](std::size_t i) {
      const double share = IsTop(polygon[i], polygon[(i + 1) % polygon.size()]) == isTop ? 1 : 0;
      return std::pair(share, share);
    });
    parts.push_back(std::move(part));
  }
  for (std::size_t i = 0; i < polygon.size(); ++i)
    if (hasPicture[i]) parts.push_back(CornerMesh(polygon, i));
}

// The picture for outer corners shows a top left corner, from which edges run to the right and down. The
// picture for inner corners shows a floor that meets a wall to its right.
MeshPart Rock::CornerMesh(const Polygon& polygon, std::size_t corner) const {
  const std::size_t count = polygon.size();
  const Vec2 before = polygon[(corner + count - 1) % count], here = polygon[corner],
             after = polygon[(corner + 1) % count];
  const Vec2 in = (here - before).Normalized(), out = (after - here).Normalized();
  const bool isConvex = Cross(in, out) > 0, outIsTop = IsTop(here, after);
  const std::string name = std::string(isConvex ? "rock-corner" : "rock-corner-in") +
                           (outIsTop || IsTop(before, here) ? "-top" : "");
  Vec2 along = -in, aside = out;
  if (outIsTop) std::swap(along, aside);
  return WholeSprite(*Art(name.c_str()), [&](Vec2 look) {
    return isConvex ? here + along * look.x - aside * look.y : here - along * look.x + aside * look.y;
  });
}

// Draws shade along a boulder's lower edges and light along its upper ones, then cracks and the outline.
void Rock::AddBoulderDetails(const Polygon& polygon, std::vector<MeshPart>& parts) const {
  const std::vector<Vec2> inwards = Miters({polygon, true});
  const auto band = [&](const char* name, double side) {
    MeshPart part{.sprite = Art(name)};
    const auto share = [&](std::size_t i) {
      const double slope = side * -inwards[i % polygon.size()].Normalized().y;
      return std::clamp((slope - 0.1) / 0.6, 0.0, 1.0);
    };
    AddEdgeStrip(part, polygon, {}, [&](std::size_t i) { return std::pair(share(i), share(i + 1)); });
    parts.push_back(std::move(part));
  };
  band("rock-shade", -1);
  band("rock-light", 1);
  AddCracks(polygon, parts);
  const std::vector<Polygon> pieces = SplitIntoConvex({&polygon, 1});
  for (std::size_t i = 1; i < parts.size(); ++i) parts[i] = ClipPartToStone(parts[i], polygon, pieces);
  parts.push_back(InkPart());
  AddInk(parts.back(), {polygon, true}, boulderInk);
}

// Draws cracks from the upper edge into the stone: one for each boulder, more for cliffs.
void Rock::AddCracks(const Polygon& polygon, std::vector<MeshPart>& parts) const {
  const Sprite& crack = *Art("rock-crack");
  double since = crackSpacing / 2;
  int number = 0;  // varies the cracks, so that neighbors look different
  for (std::size_t i = 0; i < polygon.size(); ++i) {
    const Vec2 from = polygon[i], to = polygon[(i + 1) % polygon.size()];
    const double length = Distance(from, to);
    const Vec2 along = (to - from) / length, inwards = along.Perpendicular();
    for (double at = std::max(0.0, crackSpacing - since); at < length; at += crackSpacing) {
      const Vec2 foot = from + along * at;
      if (-inwards.y < gentle || !Contains(polygon, foot + inwards * (crack.Size().y * 1.5))) continue;
      const double size = number % 3 == 1 ? 0.7 : 1, wide = number % 2 == 0 ? size : -size;
      parts.push_back(WholeSprite(
          crack, [&](Vec2 look) { return foot - along * (look.x * wide) - inwards * (look.y * size); }));
      ++number;
      since = at - length;
    }
    since += length;
  }
}

}  // namespace quill
