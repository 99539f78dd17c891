#include "engine/terrain/ground.h"

#include <algorithm>
#include <cmath>

#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/render/sprite.h"
#include "engine/terrain/pattern.h"
#include "engine/terrain/terrain.h"

namespace quill {

COMPONENT(Ground);

namespace {

constexpr double rimDepth = 0.6, cliffDepth = 1;
constexpr double cutProbe = 0.3;  // an edge is a cut if there was ground this far outside it
constexpr double steep = 0.95;    // minimum x of a cliff's outward normal, and minimum y of a floor's
constexpr double plantSpacing = 1.4;

}  // namespace

void Ground::Describe(Type<Ground>& type) {
  type.AddFields<&Ground::art, &Ground::concrete, &Ground::blocks, &Ground::holes, &Ground::hills,
                 &Ground::outskirts, &Ground::order>();
}

const Sprite* Ground::Art(const char* name) const { return Sprites::Find(art + "/" + name); }

void Ground::OnCreate() {
  if (blocks.empty()) return;
  shape = {blocks, holes, hills, outskirts, SoilTopsOfNeighbors(), !concrete};
  if (!concrete) FindLawns();
  backWall = {Object(), shape, Art(concrete ? "concrete" : "back-wall"), concrete};
  if (!concrete) backWall.floor = Art("cliff-light");
  auto* sprite = Get<DestructibleSprite>();
  if (!sprite) sprite = &Object().Add<DestructibleSprite>();
  sprite->SetPixels(shape.Pixels());
  if (!concrete) HangTurfOverCliffs(sprite->Pixels());
  sprite->split.Add(this, &Ground::AddPieces);
  auto& mesh = Object().Add<MeshRenderer>();
  mesh.order = order;
  all.push_back({sprite, mesh});
  basin = Object().Add<MeshRenderer>();
  basin->order = orderInFrontOfWater;
}

void Ground::OnStart() {
  if (!concrete) PlacePlants();
}

// The soil layers of neighboring grounds at the borders. This ground's layers join them, because both grounds
// are visible while the camera moves to the next stage.
std::vector<Vec2> Ground::SoilTopsOfNeighbors() const {
  std::vector<Vec2> layers;
  const double left = std::ranges::min(blocks, {}, [](const Rect&each) { return each.min.x; }).min.x,
               right = std::ranges::max(blocks, {}, [](const Rect&each) { return each.max.x; }).max.x;
  for (const Ground* each : World::FindAll<Ground>()) {
    if (each == this || each->concrete || each->shape.Segments().empty()) continue;
    const Vec2 offset = each->Object().Position() - Object().Position();
    for (const double border : {left, right})
      if (each->shape.Reaches(border - offset.x))
        layers.push_back({border, each->shape.SoilTop(border - offset.x) + offset.y});
  }
  return layers;
}

void Ground::PlacePlants() {
  static const std::vector<const char*> onLand{"tuft-1",   "tuft-2",   "tuft-3",  "tuft-2", "daisy",
                                               "tuft-1",   "bluebell", "tuft-3",  "poppy",  "mushroom",
                                               "pebble-1", "pebble-2", "pebble-3"};
  static const std::vector<const char*> underWater{"weed-1", "weed-2", "weed-3", "pebble-1", "weed-2"};
  constexpr double onSlides = 3.5;
  const double shift = Object().Position().x;
  for (const GroundShape::Surface& surface : shape.Surfaces()) {
    const bool isWet = IsUnderWater(surface.height);
    if (isWet && !Sprites::Exists(art + "/weed-1")) continue;
    const auto& kinds = isWet ? underWater : onLand;
    const int last = static_cast<int>(std::floor((surface.right + shift) / plantSpacing));
    for (int place = static_cast<int>(std::ceil((surface.left + shift) / plantSpacing)); place <= last;
         ++place) {
      const unsigned chance = Pattern::RandomNumberAt(place);
      if (chance % 5 > 1) continue;
      const double x = (place + (chance >> 8 & 255) / 512.0) * plantSpacing - shift;
      const double brink = isWet ? onSlides : 0.5;
      if (x < surface.left + brink || x > surface.right - brink) continue;
      plants.push_back({{x, surface.height}, Art(kinds[(chance >> 16) % kinds.size()])});
    }
  }
}

// Hangs turf over the edges of cliffs, but not into cracks. The ends of the ground are left out, because the
// next stage's ground continues there.
void Ground::HangTurfOverCliffs(const PixelGrid& pixels) {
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

void Ground::AddPieces(const std::vector<Ref<DestructibleSprite>>& pieces) {
  // The first piece is the sprite that broke apart.
  const auto source =
      std::find_if(all.begin(), all.end(), [&](const PieceMesh& each) { return each.sprite == pieces[0]; });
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
  std::erase_if(all, [](const PieceMesh& each) { return !each.sprite; });
  for (PieceMesh& each : all) {
    if (each.version == each.sprite->Version()) continue;
    // Redraw one frame later: the frame of a blast is busy enough, and its flash hides the ground.
    const bool isNew = each.version < 0;
    if (!isNew && (each.isPostponed = !each.isPostponed)) continue;
    each.version = each.sprite->Version();
    UpdateMesh(each);
  }
}

void Ground::UpdateMesh(PieceMesh& piece) const {
  std::vector<MeshPart> parts;
  AddSoilAndTurf(piece, parts);
  const PixelGrid& original = all[0].sprite->Pixels();
  const bool isFirst = &piece == &all[0];
  if (isFirst) backWall.Show(shape, holes, original);
  MeshPart lit{.sprite = Art("cliff-light")}, shaded{.sprite = Art("cliff-shade")};
  MeshPart rim{.sprite = Art(concrete ? "rim-concrete" : "rim")};
  MeshPart ink = InkPart(), darkInk = InkPart();
  darkInk.hasRimLight = false;
  const PixelGrid& pixels = piece.sprite->Pixels();
  for (OutlineLine& line : JoinOutlines(piece.sprite->Tiles())) {
    Smooth(line);
    const auto isCut = [&](Vec2 middle, Vec2 outwards) {
      return original.OriginalAlphaAt(middle + outwards * cutProbe + piece.offset) >= halfAlpha;
    };
    const auto isInTheDark = [&](Vec2 place) {
      return std::ranges::any_of(holes, [&](const Rect& hole) { return hole.Contains(place); });
    };
    // Light falls from the left.
    for (const double side : {-1, 1})
      for (const OutlineRun& cliff : RunsWhere(line, [&](Vec2 middle, Vec2 outwards) {
             return outwards.x * side > steep && !isCut(middle, outwards) &&
                    !isInTheDark(middle + outwards * cutProbe + piece.offset);
           }))
        AddRim(side < 0 ? lit : shaded, line, cliff, cliffDepth, pixels);
    for (const OutlineRun& cut : RunsWhere(line, isCut)) AddRim(rim, line, cut, rimDepth, pixels);
    // Edges that a neighboring ground continues are outlined by that ground.
    const auto isOwn = [&](Vec2 middle, Vec2 outwards) {
      const bool isFloor = isFirst && outwards.y > steep;
      return pixels.Area().Contains(middle - outwards * PixelGrid::cell) && !(isFloor && IsBuried(middle));
    };
    for (const bool isDark : {false, true})
      for (const OutlineRun& edge : RunsWhere(line, [&](Vec2 middle, Vec2 outwards) {
             return isInTheDark(middle + outwards * cutProbe + piece.offset) == isDark &&
                    isOwn(middle, outwards);
           }))
        AddInk(isDark ? darkInk : ink, edge);
  }
  parts.insert(parts.end() - 1, {std::move(lit), std::move(shaded)});  // below the turf
  parts.push_back(std::move(rim));
  parts.push_back(std::move(ink));
  parts.push_back(std::move(darkInk));
  if (isFirst && !concrete) AddPondBanks(parts);
  if (isFirst) DrawInFrontOfWater(parts);
  for (const Plant& plant : plants) AddPlant(piece, plant, parts);
  if (!concrete) AddClods(piece, parts);
  piece.mesh->SetParts(std::move(parts));
}

void Ground::DrawInFrontOfWater(const std::vector<MeshPart>& parts) const {
  constexpr double highestWave = 0.8;
  std::vector<MeshPart> low;
  const auto add = [&low](MeshPart part) {
    if (!part.indices.empty()) low.push_back(std::move(part));
  };
  const Vec2 here = Object().Position();
  if (const double line = WaterLevel(); line != dry)
    for (const MeshPart& each : parts) add(Behind(each, {0, line + highestWave - here.y}, {0, 1}));
  for (const Rect* pool : pools)
    for (const MeshPart& each : parts)
      add(Behind(Behind(Behind(each, pool->min - here, {-1, 0}), pool->max - here, {1, 0}), pool->max - here,
                 {0, 1}));
  basin->SetParts(std::move(low));
}

void Ground::AddPondBanks(std::vector<MeshPart>& parts) const {
  const Pattern pattern{Object().Position().x};
  const double turfDepth = -Art("turf")->box.min.y;
  std::vector<MeshPart> soils;
  for (const char* name : {"soil-1", "soil-2", "soil-3"}) soils.push_back({.sprite = Art(name)});
  MeshPart ink = InkPart();
  for (const auto& [left, right, height, depth, curve] : FindPonds())
    for (const int side : {-1, 1}) {
      const Vec2 foot{side < 0 ? left : right, height};
      const OutlineLine slope = PondBankLine(foot, side, (right - left) / 2, depth, curve);
      if (slope.points.empty()) continue;
      // The slope consists of earth from the bank, so it has the same soil layers.
      const double top = shape.SoilTop(foot.x + side), reach = right - left;
      const GroundSegment bank{{{foot.x - reach, height - turfDepth}, {foot.x + reach, top}}, top, top, top};
      // The slope's lower edge lies below the pond's floor, and rises to the floor where the slope ends.
      const auto under = [&](Vec2 point) {
        return Vec2{point.x, foot.y - turfDepth * std::min(1.0, point.y - foot.y)};
      };
      // Start inside the ground beside the pond, so that the slope covers the cliff's edge.
      Vec2 from = slope.points.front() + Vec2{side * cliffDepth, 0};
      for (const Vec2 to : slope.points) {
        pattern.FillArea(soils, {from, under(from), under(to), to}, bank, Pattern::unlimitedDepth, {});
        from = to;
      }
      AddInk(ink, slope);
    }
  for (MeshPart& soil : soils) parts.push_back(std::move(soil));
  parts.push_back(std::move(ink));
}

// Lava pools have steeper banks and a flatter bottom than ponds.
std::vector<Ground::Pond> Ground::FindPonds() const {
  constexpr double gentle = 2, steep = 3, aboveFloor = 1;
  const Vec2 here = Object().Position();
  std::vector<Pond> ponds;
  for (const auto& [left, right, height] : shape.Surfaces())
    ponds.push_back({left, right, height, WaterLevel() - here.y - height, gentle});
  for (const Rect& hole : holes)
    for (const Rect* pool : pools)
      if (pool->Contains(here + Vec2{hole.Center().x, hole.min.y + aboveFloor}))
        ponds.push_back({hole.min.x, hole.max.x, hole.min.y, pool->max.y - here.y - hole.min.y, steep});
  return ponds;
}

// The line from the liquid's edge down to the floor. Empty if the bank or the floor is gone.
OutlineLine Ground::PondBankLine(Vec2 foot, int side, double width, double deepest, double curve) const {
  constexpr double step = 0.5, inBank = 0.15, flattest = 1.6;
  constexpr int points = 12;
  const PixelGrid& pixels = all[0].sprite->Pixels();
  const auto isSolid = [&](double out, double up) {
    return pixels.AlphaAt(foot + Vec2{-side * out, up}) >= halfAlpha;
  };
  double rise = 0;
  while (rise + step <= deepest && isSolid(-step, rise + step)) rise += step;
  while (rise >= 1 && isSolid(step / 2, rise)) rise -= step;  // stay below an overhang
  width = std::min(width, rise * flattest);
  if (rise < 1 || !isSolid(width / 2, -step) || !isSolid(width, -step)) return {};
  OutlineLine slide;
  for (int i = 0; i <= points; ++i) {
    const double progress = static_cast<double>(i) / points, left = 1 - progress;
    slide.points.push_back(foot +
                           Vec2{side * (inBank - progress * (width + inBank)), rise * std::pow(left, curve)});
  }
  return slide;
}

void Ground::AddPlant(const PieceMesh& piece, const Plant& plant, std::vector<MeshPart>& parts) const {
  const Vec2 foot = plant.foot - piece.offset;
  const double width = plant.sprite->box.Size().x;
  for (const double side : {-1, 0, 1}) {
    const double inwards = plant.brink == 0 ? side * width / 4 : -plant.brink * (side + 2) * width / 6;
    if (piece.sprite->Pixels().AlphaAt({foot.x + inwards, foot.y - 0.2}) < halfAlpha) return;
  }
  const double mirror = plant.brink > 0 ? -1 : 1;
  parts.push_back(WholeSprite(*plant.sprite, [=](Vec2 look) {
    return foot + Vec2{look.x * mirror, look.y};
  }));
}

// Draws two clods of earth beside every crater, thrown out by the blast.
void Ground::AddClods(const PieceMesh& piece, std::vector<MeshPart>& parts) const {
  const PixelGrid& pixels = piece.sprite->Pixels();
  const PixelGrid& original = all[0].sprite->Pixels();
  for (const GroundShape::Surface& surface : shape.Surfaces()) {
    const double height = surface.height - 0.2;
    bool wasSolid = true;
    for (double x = surface.left + PixelGrid::cell / 2; x < surface.right; x += PixelGrid::cell) {
      const Vec2 at{x, height};
      const bool isSolid =
          pixels.AlphaAt(at - piece.offset) >= halfAlpha || original.OriginalAlphaAt(at) == 0;
      const double side = isSolid ? 1 : -1;
      if (isSolid != wasSolid) {
        AddPlant(piece, {{x + 0.9 * side, surface.height}, Art("clod-1")}, parts);
        AddPlant(piece, {{x + 1.9 * side, surface.height}, Art("clod-2")}, parts);
      }
      wasSolid = isSolid;
    }
  }
}

void Ground::AddSoilAndTurf(PieceMesh& piece, std::vector<MeshPart>& parts) const {
  const std::size_t first = parts.size();
  for (const char* name : {"soil-1", "soil-2", "soil-3", "turf"})
    parts.push_back({.sprite = Art(concrete ? "concrete" : name)});
  const std::vector<MeshPart> bare(parts.begin() + static_cast<std::ptrdiff_t>(first), parts.end());
  const std::vector<Shape>& shapes = piece.sprite->Tiles();
  piece.tiles.resize(shapes.size());
  for (std::size_t i = 0; i < shapes.size(); ++i) {
    TileMesh& tile = piece.tiles[i];
    if (const int version = piece.sprite->Version(i); version != tile.version) {
      tile.version = version;
      tile.parts = bare;
      AddSoil(shapes[i], piece.offset, std::span(tile.parts).first(3));
      if (!concrete) AddTurf(shapes[i], piece.offset, tile.parts[3]);
    }
    for (std::size_t part = 0; part < tile.parts.size(); ++part)
      Append(parts[first + part], tile.parts[part]);
  }
}

void Ground::AddSoil(const Shape& tile, Vec2 offset, std::span<MeshPart> soils) const {
  const Pattern pattern{Object().Position().x};
  for (const GroundSegment& each : shape.SoilSegments())
    for (const Polygon& piece : tile.pieces)
      pattern.FillArea(soils, piece, each, Pattern::unlimitedDepth, offset);
}

void Ground::AddTurf(const Shape& tile, Vec2 offset, MeshPart& turf) const {
  const Pattern pattern{Object().Position().x};
  const double depth = -turf.sprite->box.min.y;
  for (const GroundSegment& lawn : lawns)
    if (!IsUnderWater(lawn.area.max.y))
      for (const Polygon& piece : tile.pieces) pattern.FillArea({&turf, 1}, piece, lawn, depth, offset);
}

// The water level at `x`, or `dry`. Each body of water extends to the right until the next one begins.
double Ground::WaterLevelAt(double x) {
  constexpr double reach = 42;  // how far water extends to the left of its position
  double line = dry;
  for (const Vec2 flood : waterSurfacePositions)
    if (flood.x < x + reach) line = flood.y;
  return line;
}

double Ground::WaterLevel() const { return WaterLevelAt(Object().Position().x); }

bool Ground::IsUnderWater(double height) const { return Object().Position().y + height < WaterLevel(); }

// True if other ground covers the surface, such as a hill that belongs to the previous stage.
bool Ground::IsBuried(Vec2 surface) const {
  constexpr double above = 0.5;  // other ground counts if it is at least this high above the surface
  return Terrain::IsGroundAt(Object().ToWorld(surface + Vec2{0, above}));
}

void Ground::FindLawns() {
  const double depth = -Art("turf")->box.min.y;
  for (auto [left, right, top] : shape.Surfaces()) {
    while (left < right && IsBuried({left, top})) left += PixelGrid::cell;
    lawns.push_back({{{left, top - depth}, {right, top}}, top, top, top});
  }
  for (const GroundSegment& slope : shape.Slopes()) {
    lawns.push_back(slope);
    lawns.back().area.min.y -= depth;  // at its foot, the slope's turf joins that of the plain
  }
}

}  // namespace quill
