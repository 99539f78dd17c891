#include "engine/terrain/ground.h"

#include <algorithm>
#include <cmath>

#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/render/solid_area.h"
#include "engine/render/sprite.h"
#include "engine/terrain/terrain.h"

namespace quill {

COMPONENT(Ground);

namespace {

constexpr int backWallOrder = -1090;          // before the scenery, behind all that may stand in a crater
constexpr double artRepeat = 22;              // pictures are 24 wide and look the same after 22
constexpr Color slopeEdge{0.26, 0.18, 0.27};  // of the back wall
constexpr double rimDepth = 0.6, cliffDepth = 1;
constexpr double rimLength = 6;   // of the rim's picture, which repeats along the cut
constexpr double cutProbe = 0.3;  // an edge is a cut where there was ground this far outside it
constexpr double steep = 0.95;    // a cliff's edge looks at least so much to the side
constexpr double plantSpacing = 1.4;
constexpr double allOfIt = 2000;  // a depth that no ground has

// With a point at least every half unit.
OutlineLine Divided(const OutlineLine& line) {
  constexpr double longest = 0.5;
  OutlineLine divided;
  for (std::size_t i = 1; i < line.points.size(); ++i) {
    const Vec2 from = line.points[i - 1], to = line.points[i];
    const int steps = std::max(1, static_cast<int>(std::ceil(Distance(from, to) / longest)));
    for (int step = 0; step < steps; ++step)
      divided.points.push_back(Lerp(from, to, static_cast<double>(step) / steps));
  }
  divided.points.push_back(line.points.back());
  return divided;
}

// The same number for the same place, so that grounds which overlap grow the same plants.
unsigned Scatter(int place) {
  unsigned number = static_cast<unsigned>(place) * 2654435761u;
  number ^= number >> 15;
  number *= 2246822519u;
  return number ^ number >> 13;
}

}  // namespace

void Ground::Describe(Type<Ground>& type) {
  type.Fields<&Ground::art, &Ground::concrete, &Ground::blocks, &Ground::holes, &Ground::hills,
              &Ground::outskirts, &Ground::order>();
}

const Sprite* Ground::Art(const char* name) const { return Sprites::Find(art + "/" + name); }

void Ground::OnCreate() {
  if (blocks.empty()) return;
  shape = {blocks, holes, hills, outskirts, BorderLayers(), !concrete};
  if (!concrete) LayLawns();
  BuildBackWall();
  auto* sprite = Get<DestructibleSprite>();
  if (!sprite) sprite = &Object().Add<DestructibleSprite>();
  sprite->SetPixels(shape.Pixels());
  if (!concrete) HangOverBrinks(sprite->Pixels());
  sprite->split.Add(this, &Ground::AddPieces);
  auto& mesh = Object().Add<MeshRenderer>();
  mesh.order = order;
  all.push_back({sprite, mesh});
  basin = Object().Add<MeshRenderer>();
  basin->order = beforeWater;
}

void Ground::OnStart() {
  if (!concrete) Grow();
}

// Where another ground goes on, its layers do, too: both are seen side by side while play moves on.
std::vector<Vec2> Ground::BorderLayers() const {
  std::vector<Vec2> layers;
  const double left = std::ranges::min(blocks, {}, [](const Rect&each) { return each.min.x; }).min.x,
               right = std::ranges::max(blocks, {}, [](const Rect&each) { return each.max.x; }).max.x;
  for (const Ground* each : World::FindAll<Ground>()) {
    if (each == this || each->concrete || each->shape.Banks().empty()) continue;
    const Vec2 way = each->Object().Position() - Object().Position();
    for (const double border : {left, right})
      if (each->shape.Reaches(border - way.x))
        layers.push_back({border, each->shape.StrataTop(border - way.x) + way.y});
  }
  return layers;
}

void Ground::Grow() {
  static const std::vector<const char*> onLand{"tuft-1",   "tuft-2",   "tuft-3",  "tuft-2", "daisy",
                                               "tuft-1",   "bluebell", "tuft-3",  "poppy",  "mushroom",
                                               "pebble-1", "pebble-2", "pebble-3"};
  static const std::vector<const char*> underWater{"weed-1", "weed-2", "weed-3", "pebble-1", "weed-2"};
  constexpr double onSlides = 3.5;
  const double shift = Object().Position().x;
  for (const GroundShape::Surface& surface : shape.Surfaces()) {
    const bool isWet = IsWet(surface.height);
    if (isWet && !Sprites::Exists(art + "/weed-1")) continue;
    const auto& kinds = isWet ? underWater : onLand;
    const int last = static_cast<int>(std::floor((surface.right + shift) / plantSpacing));
    for (int place = static_cast<int>(std::ceil((surface.left + shift) / plantSpacing)); place <= last;
         ++place) {
      const unsigned chance = Scatter(place);
      if (chance % 5 > 1) continue;
      const double x = (place + (chance >> 8 & 255) / 512.0) * plantSpacing - shift;
      const double brink = isWet ? onSlides : 0.5;
      if (x < surface.left + brink || x > surface.right - brink) continue;
      plants.push_back({{x, surface.height}, Art(kinds[(chance >> 16) % kinds.size()])});
    }
  }
}

// Where a cliff begins, turf hangs down, but not into a crack. The ground's own ends are left out: there the
// next stage's goes on.
void Ground::HangOverBrinks(const PixelGrid& pixels) {
  constexpr double beside = 0.3, widestCrack = 2, lowestCliff = 0.9;
  const Rect area = pixels.Area();
  for (const GroundShape::Surface& surface : shape.Surfaces())
    for (const int side : {-1, 1}) {
      const Vec2 corner{side < 0 ? surface.left : surface.right, surface.height};
      const auto isOpen = [&](double out, double up) {
        const Vec2 place = corner + Vec2{side * out, up};
        return place.x > area.min.x && place.x < area.max.x && pixels.OriginalAlphaAt(place) == 0;
      };
      if (isOpen(beside, beside) && isOpen(beside, -beside) && isOpen(beside, -lowestCliff) &&
          isOpen(widestCrack, -beside))
        plants.push_back({corner, Art("brink"), side});
    }
}

int Ground::RepeatAt(double x) const {
  return static_cast<int>(std::floor((x + Object().Position().x) / artRepeat + 0.5));
}

void Ground::AddRepeated(std::span<MeshPart> mixed, const Polygon& polygon, const Bank& bank, double depth,
                         Vec2 offset) const {
  const Rect& area = bank.area;
  const Rect box = BoxOf(polygon);
  const Rect placedBox{box.min + offset, box.max + offset};
  if (!area.Overlaps(placedBox)) return;
  const int first = RepeatAt(placedBox.min.x);
  const bool isCut = !bank.IsLevel() || !area.Contains(placedBox.min) || !area.Contains(placedBox.max) ||
                     placedBox.min.y < area.max.y - depth || RepeatAt(placedBox.max.x) != first;
  if (!isCut) return Paint(mixed, polygon, bank, first, offset);
  Polygon placed = polygon;
  for (Vec2& corner : placed) corner += offset;
  // Cut and painted as if the bank were level.
  const auto sunk = [&](double x) { return area.max.y - bank.TopAt(x); };
  Polygon shared = Clip(std::move(placed), area);
  for (Vec2& corner : shared) corner.y += sunk(corner.x);
  const double bottom = area.max.y - depth;
  shared = Clip(std::move(shared), {{area.min.x, bottom}, area.max});
  if (shared.size() < 3) return;
  const auto [from, to] =
      std::minmax_element(shared.begin(), shared.end(), [](Vec2 a, Vec2 b) { return a.x < b.x; });
  const int last = RepeatAt(to->x);
  for (int repeat = RepeatAt(from->x); repeat <= last; ++repeat) {
    const double middle = repeat * artRepeat - Object().Position().x;
    Polygon piece = Clip(shared, {{middle - artRepeat / 2, bottom}, {middle + artRepeat / 2, area.max.y}});
    if (piece.size() < 3) continue;
    for (Vec2& corner : piece) corner -= offset + Vec2{0, sunk(corner.x)};
    Paint(mixed, piece, bank, repeat, offset);
  }
}

void Ground::Paint(std::span<MeshPart> mixed, const Polygon& piece, const Bank& bank, int repeat,
                   Vec2 offset) const {
  const double middle = repeat * artRepeat - Object().Position().x;
  MeshPart& part = mixed[Scatter(repeat) % mixed.size()];
  AddPolygon(part, piece, [&](Vec2 corner) {
    const Vec2 inGround = corner + offset;
    const double sunk = bank.area.max.y - bank.TopAt(inGround.x);
    return Vec2{inGround.x - middle, std::max(inGround.y + sunk - bank.artTop, part.sprite->box.min.y)};
  });
}

// Craters look onto it.
void Ground::BuildBackWall() {
  constexpr Color inTheDark{0.46, 0.4, 0.56};
  backWall = Object().Add<MeshRenderer>();
  backWall->order = backWallOrder;
  if (concrete) backWall->color = inTheDark;

  // With or without craters, nobody sees what lies behind.
  const auto size = [](const Bank& bank) {
    return bank.IsLevel() ? bank.area.Size().x * bank.area.Size().y : 0;
  };
  const Rect& largest = std::ranges::max_element(shape.Banks(), {}, size)->area;
  constexpr double edge = 1;  // may be ragged
  Rect area{largest.min + Vec2{edge, edge}, largest.max - Vec2{edge, edge}};
  while (area.min.x < area.max.x && shape.BackWallAt(area.min.x) < area.max.y) area.min.x += edge;
  while (area.min.x < area.max.x && shape.BackWallAt(area.max.x) < area.max.y) area.max.x -= edge;
  auto& solid = Object().Add<SolidArea>();
  solid.area = area;
  solid.order = backWallOrder;
}

// Only where it can be seen: elsewhere the ground is whole.
void Ground::ShowBackWall(const PixelGrid& pixels) const {
  constexpr double pieceWidth = 4, around = 0.5;
  const auto isWhole = [&](const Rect& piece) {
    const Rect seen{piece.min - Vec2{around, around}, piece.max + Vec2{around, around}};
    return std::ranges::none_of(holes, [&](const Rect& hole) { return hole.Overlaps(seen); }) &&
           pixels.IsAsAtFirst({pixels.ColumnAt(seen.min.x), pixels.RowAt(seen.min.y),
                               pixels.ColumnAt(seen.max.x), pixels.RowAt(seen.max.y)});
  };
  MeshPart part{.sprite = Art(concrete ? "concrete" : "back-wall")};
  const std::vector<Vec2>& top = shape.BackWall();
  const double bottom = pixels.Area().min.y;
  for (const Bank& bank : shape.Banks()) {
    const auto& [min, max] = bank.area;
    for (double left = min.x; left < max.x; left += pieceWidth) {
      const Rect piece{{left, min.y}, {std::min(left + pieceWidth, max.x), max.y}};
      if (isWhole(piece)) continue;
      for (std::size_t i = 1; i < top.size(); ++i) {
        if (top[i].x <= piece.min.x || top[i - 1].x >= piece.max.x) continue;
        const Polygon outline = Clip({{top[i - 1].x, bottom}, {top[i].x, bottom}, top[i], top[i - 1]}, piece);
        if (outline.size() < 3) continue;
        for (const Bank& each : shape.Strata()) AddRepeated({&part, 1}, outline, each, allOfIt, {});
      }
    }
  }
  // A slope has a soft edge, or it would show its pixels. It runs on below a ledge, but not through the air.
  MeshPart edge = ColorPart(slopeEdge);
  const auto slopes = [&](Vec2 middle, Vec2 outwards) {
    return outwards.x != 0 &&
           std::ranges::any_of(shape.Banks(), [&](const Bank& each) { return each.area.Contains(middle); });
  };
  if (!concrete && !part.vertices.empty())
    for (const OutlineRun& slope : RunsWhere(Divided({top}), slopes)) AddInk(edge, slope, inkWidth / 2);
  backWall->SetParts({std::move(part), std::move(edge)});
}

void Ground::AddPieces(const std::vector<Ref<DestructibleSprite>>& pieces) {
  // The first is the one that fell apart.
  const auto source =
      std::find_if(all.begin(), all.end(), [&](const Dressed& each) { return each.sprite == pieces[0]; });
  if (source == all.end()) return;
  const bool fromGround = source->sprite->IsGround();
  const Vec2 sourceOffset = source->offset;
  for (std::size_t i = 1; i < pieces.size(); ++i) {
    SceneObject& object = pieces[i]->Object();
    auto* mesh = object.Get<MeshRenderer>();
    if (!mesh) mesh = &object.Add<MeshRenderer>();
    mesh->order = order;
    all.push_back({pieces[i], mesh, fromGround ? Object().ToLocal(object.Position()) : sourceOffset});
    pieces[i]->split.Add(this, &Ground::AddPieces);
  }
}

void Ground::OnLateFrame() {
  std::erase_if(all, [](const Dressed& each) { return !each.sprite; });
  for (Dressed& each : all) {
    if (each.version == each.sprite->Version()) continue;
    // A blast's own frame has enough to do, and its flash covers the ground.
    const bool isNew = each.version < 0;
    if (!isNew && (each.waits = !each.waits)) continue;
    each.version = each.sprite->Version();
    Dress(each);
  }
}

void Ground::Dress(Dressed& dressed) const {
  std::vector<MeshPart> parts;
  AddSoilAndTurf(dressed, parts);
  const PixelGrid& original = all[0].sprite->Pixels();
  const bool isFirst = &dressed == &all[0];
  if (isFirst) ShowBackWall(original);
  MeshPart lit{.sprite = Art("cliff-light")}, shaded{.sprite = Art("cliff-shade")};
  MeshPart rim{.sprite = Art(concrete ? "rim-concrete" : "rim")};
  MeshPart ink = InkPart();
  const Rect own = dressed.sprite->Pixels().Area();
  for (OutlineLine& line : JoinOutlines(dressed.sprite->Tiles())) {
    Smooth(line);
    const auto isCut = [&](Vec2 middle, Vec2 outwards) {
      return original.OriginalAlphaAt(middle + outwards * cutProbe + dressed.offset) >= halfAlpha;
    };
    const auto isInTheDark = [&](Vec2 place) {
      return std::ranges::any_of(holes, [&](const Rect& hole) { return hole.Contains(place); });
    };
    // Light falls from the left.
    for (const double side : {-1, 1})
      for (const OutlineRun& cliff : RunsWhere(line, [&](Vec2 middle, Vec2 outwards) {
             return outwards.x * side > steep && !isCut(middle, outwards) &&
                    !isInTheDark(middle + outwards * cutProbe + dressed.offset);
           }))
        AddRim(dressed, line, cliff, cliffDepth, side < 0 ? lit : shaded);
    for (const OutlineRun& cut : RunsWhere(line, isCut)) AddRim(dressed, line, cut, rimDepth, rim);
    // What a neighbour continues beyond the border is its own to outline.
    const auto isOwn = [&](Vec2 middle, Vec2 outwards) {
      const bool isFloor = isFirst && outwards.y > steep;
      return own.Contains(middle - outwards * PixelGrid::cell) && !(isFloor && IsBuried(middle));
    };
    for (const OutlineRun& edge : RunsWhere(line, isOwn)) AddInk(ink, edge);
  }
  parts.insert(parts.end() - 1, {std::move(lit), std::move(shaded)});  // below the turf
  parts.push_back(std::move(rim));
  parts.push_back(std::move(ink));
  if (isFirst && !concrete) AddSlides(parts);
  if (isFirst && WaterLine() != dry) HoldWater(parts);
  for (const Plant& plant : plants) AddPlant(dressed, plant, parts);
  if (!concrete) AddClods(dressed, parts);
  dressed.mesh->SetParts(std::move(parts));
}

void Ground::HoldWater(const std::vector<MeshPart>& parts) const {
  constexpr double highestWave = 0.8;
  std::vector<MeshPart> low;
  for (const MeshPart& each : parts)
    low.push_back(Below(each, WaterLine() + highestWave - Object().Position().y));
  basin->SetParts(std::move(low));
}

void Ground::AddSlides(std::vector<MeshPart>& parts) const {
  const double turfDepth = -Art("turf")->box.min.y;
  std::vector<MeshPart> soils;
  for (const char* name : {"soil-1", "soil-2", "soil-3"}) soils.push_back({.sprite = Art(name)});
  MeshPart ink = InkPart();
  for (const auto& [left, right, height] : shape.Surfaces())
    for (const int side : {-1, 1}) {
      const Vec2 foot{side < 0 ? left : right, height};
      const OutlineLine slide = SlideFrom(foot, side, (right - left) / 2);
      if (slide.points.empty()) continue;
      // Its layers are the bank's.
      const double top = shape.StrataTop(foot.x + side), reach = right - left;
      const Bank bank{{{foot.x - reach, height - turfDepth}, {foot.x + reach, top}}, top, top, top};
      const auto under = [&](Vec2 point) {  // as thick as the turf that it covers, but for its toe
        return Vec2{point.x, foot.y - turfDepth * std::min(1.0, point.y - foot.y)};
      };
      Vec2 from = slide.points.front() + Vec2{side * cliffDepth, 0};  // so that nothing is left of the cliff
      for (const Vec2 to : slide.points) {
        AddRepeated(soils, {from, under(from), under(to), to}, bank, allOfIt, {});
        from = to;
      }
      AddInk(ink, slide);
    }
  for (MeshPart& soil : soils) parts.push_back(std::move(soil));
  parts.push_back(std::move(ink));
}

// From the water's edge down to the floor, or nothing where the bank or the floor is gone.
OutlineLine Ground::SlideFrom(Vec2 foot, int side, double width) const {
  constexpr double step = 0.5, inBank = 0.15, flattest = 1.6;
  constexpr int points = 12;
  const PixelGrid& pixels = all[0].sprite->Pixels();
  const auto isSolid = [&](double out, double up) {
    return pixels.AlphaAt(foot + Vec2{-side * out, up}) >= halfAlpha;
  };
  const double deepest = WaterLine() - Object().Position().y - foot.y;
  double rise = 0;
  while (rise + step <= deepest && isSolid(-step, rise + step)) rise += step;
  width = std::min(width, rise * flattest);
  if (rise < 1 || !isSolid(width / 2, -step) || !isSolid(width, -step)) return {};
  OutlineLine slide;
  for (int i = 0; i <= points; ++i) {
    const double way = static_cast<double>(i) / points, left = 1 - way;
    slide.points.push_back(foot + Vec2{side * (inBank - way * (width + inBank)), rise * left * left});
  }
  return slide;
}

void Ground::AddPlant(const Dressed& dressed, const Plant& plant, std::vector<MeshPart>& parts) const {
  const Vec2 foot = plant.foot - dressed.offset;
  const double width = plant.sprite->box.Size().x;
  for (const double side : {-1, 0, 1}) {
    const double inwards = plant.brink == 0 ? side * width / 4 : -plant.brink * (side + 2) * width / 6;
    if (dressed.sprite->Pixels().AlphaAt({foot.x + inwards, foot.y - 0.2}) < halfAlpha) return;
  }
  const double mirror = plant.brink > 0 ? -1 : 1;
  parts.push_back(WholeSprite(*plant.sprite, [=](Vec2 look) {
    return foot + Vec2{look.x * mirror, look.y};
  }));
}

// Beside every crater lie two clods that the blast threw out.
void Ground::AddClods(const Dressed& dressed, std::vector<MeshPart>& parts) const {
  const PixelGrid& pixels = dressed.sprite->Pixels();
  const PixelGrid& original = all[0].sprite->Pixels();
  for (const GroundShape::Surface& surface : shape.Surfaces()) {
    const double height = surface.height - 0.2;
    bool wasSolid = true;
    for (double x = surface.left + PixelGrid::cell / 2; x < surface.right; x += PixelGrid::cell) {
      const Vec2 at{x, height};
      const bool isSolid =
          pixels.AlphaAt(at - dressed.offset) >= halfAlpha || original.OriginalAlphaAt(at) == 0;
      const double side = isSolid ? 1 : -1;
      if (isSolid != wasSolid) {
        AddPlant(dressed, {{x + 0.9 * side, surface.height}, Art("clod-1")}, parts);
        AddPlant(dressed, {{x + 1.9 * side, surface.height}, Art("clod-2")}, parts);
      }
      wasSolid = isSolid;
    }
  }
}

void Ground::AddSoilAndTurf(Dressed& dressed, std::vector<MeshPart>& parts) const {
  const std::size_t first = parts.size();
  for (const char* name : {"soil-1", "soil-2", "soil-3", "turf"})
    parts.push_back({.sprite = Art(concrete ? "concrete" : name)});
  const std::vector<MeshPart> bare(parts.begin() + static_cast<std::ptrdiff_t>(first), parts.end());
  const std::vector<Shape>& shapes = dressed.sprite->Tiles();
  dressed.tiles.resize(shapes.size());
  for (std::size_t i = 0; i < shapes.size(); ++i) {
    TileDress& tile = dressed.tiles[i];
    if (const int version = dressed.sprite->Version(i); version != tile.version) {
      tile.version = version;
      tile.parts = bare;
      AddSoil(shapes[i], dressed.offset, std::span(tile.parts).first(3));
      if (!concrete) AddTurf(shapes[i], dressed.offset, tile.parts[3]);
    }
    for (std::size_t part = 0; part < tile.parts.size(); ++part)
      Append(parts[first + part], tile.parts[part]);
  }
}

void Ground::AddSoil(const Shape& tile, Vec2 offset, std::span<MeshPart> soils) const {
  for (const Bank& each : shape.Strata())
    for (const Polygon& piece : tile.pieces) AddRepeated(soils, piece, each, allOfIt, offset);
}

void Ground::AddTurf(const Shape& tile, Vec2 offset, MeshPart& turf) const {
  const double depth = -turf.sprite->box.min.y;
  for (const Bank& lawn : lawns)
    if (!IsWet(lawn.area.max.y))
      for (const Polygon& piece : tile.pieces) AddRepeated({&turf, 1}, piece, lawn, depth, offset);
}

// The water that it lies in, even if another stands higher farther on.
double Ground::WaterLine() const {
  constexpr double reach = 42;  // to the left of the water's middle
  double line = dry;
  for (const Vec2 flood : floods)
    if (flood.x < Object().Position().x + reach) line = flood.y;
  return line;
}

bool Ground::IsWet(double height) const { return Object().Position().y + height < WaterLine(); }

// The hill of the stage before may run out on this ground.
bool Ground::IsBuried(Vec2 surface) const {
  constexpr double above = 0.5;  // where its turf ends
  return Terrain::IsGroundAt(Object().ToWorld(surface + Vec2{0, above}));
}

void Ground::LayLawns() {
  const double depth = -Art("turf")->box.min.y;
  for (auto [left, right, top] : shape.Surfaces()) {
    while (left < right && IsBuried({left, top})) left += PixelGrid::cell;
    lawns.push_back({{{left, top - depth}, {right, top}}, top, top, top});
  }
  for (const Bank& slope : shape.Slopes()) {
    lawns.push_back(slope);
    lawns.back().area.min.y -= depth;  // at its foot it goes on into the plain's
  }
}

void Ground::AddRim(const Dressed& dressed, const OutlineLine& line, const OutlineRun& run, double deepest,
                    MeshPart& part) const {
  const std::size_t count = line.points.size(), length = run.points.size() - (run.closed ? 0 : 1);
  const auto at = [&](std::size_t i) { return line.points[i % count]; };
  const std::vector<Vec2> inwards = Miters(run);
  std::vector<Vec2> across = inwards;
  // At its ends the strip follows the edge that goes on uncut, or runs out where that turns away.
  const auto follow = [&](std::size_t end, std::size_t step, Vec2& direction, bool& runsOut) {
    std::size_t next = end;
    while (Distance(at(next), at(end)) < deepest) {
      if (!line.closed && (next % count == 0 || next % count == count - 1) && next != end) return;
      next += step;
      if (next > end + step * count) return;
    }
    const Vec2 along = (at(next) - at(end)).Normalized();
    const double ahead = Dot(along, direction);
    runsOut = ahead < -0.3;
    if (ahead > 0.3) direction = along;
  };
  bool beginsThin = false, endsThin = false;
  if (!run.closed) {
    follow(run.first + count, count - 1, across.front(), beginsThin);
    follow(run.first + length, 1, across.back(), endsThin);
  }
  const PixelGrid& pixels = dressed.sprite->Pixels();
  constexpr double step = 0.15;
  double left = 0;  // of the run
  for (std::size_t i = 0; i < length; ++i)
    left += Distance(run.points[i], run.points[(i + 1) % run.points.size()]);
  double place = 0, passed = 0;  // in the picture, and of the run
  const auto addPair = [&](std::size_t i) {
    const double most = std::min({deepest, beginsThin ? passed : deepest, endsThin ? left : deepest});
    double depth = 0;
    while (depth < most && pixels.AlphaAt(run.points[i] + inwards[i] * PixelGrid::cell +
                                          across[i] * (depth + step)) >= halfAlpha)
      depth += step;
    for (const double down : {0.0, depth})
      part.vertices.push_back(
          VertexOf(*part.sprite, run.points[i] + across[i] * down, {place - rimLength / 2, -down}));
  };
  for (std::size_t i = 0; i < length; ++i) {
    const double side = Distance(run.points[i], run.points[(i + 1) % run.points.size()]);
    if (place + side > rimLength) place = 0;  // the picture starts anew where it ends
    const auto corner = static_cast<std::uint16_t>(part.vertices.size());
    addPair(i);
    place += side;
    passed += side;
    left -= side;
    addPair((i + 1) % run.points.size());
    for (const int each : {0, 2, 3, 0, 3, 1})
      part.indices.push_back(static_cast<std::uint16_t>(corner + each));
  }
}

}  // namespace quill
