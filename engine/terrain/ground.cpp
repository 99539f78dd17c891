#include "engine/terrain/ground.h"

#include <algorithm>
#include <cmath>

#include "engine/object/fields.h"
#include "engine/render/solid_area.h"
#include "engine/render/sprite.h"

namespace quill {

COMPONENT(Ground);

namespace {

constexpr int backWallOrder = -1090;  // before the scenery, behind all that may stand in a crater
constexpr double longestSide = 1000;  // a mistyped block would take all memory
constexpr double artRepeat = 22;      // pictures are 24 wide and look the same after 22
constexpr double rimDepth = 0.6;
constexpr double rimLength = 6;   // of the rim's picture, which repeats along the cut
constexpr double cutProbe = 0.3;  // an edge is a cut where there was ground this far outside it
constexpr double plantSpacing = 1.4;
constexpr double hollowCorner = 1.5;
constexpr double allOfIt = 2 * longestSide;  // a depth that no ground has

// The same number for the same place, so that grounds which overlap grow the same plants.
unsigned Scatter(int place) {
  unsigned number = static_cast<unsigned>(place) * 2654435761u;
  number ^= number >> 15;
  number *= 2246822519u;
  return number ^ number >> 13;
}

// Takes [from, to] out of a list of stretches.
template <class Surfaces>
void Cover(Surfaces& surfaces, double from, double to) {
  Surfaces left;
  for (const auto& each : surfaces) {
    if (each.left < from) left.push_back({each.left, std::min(each.right, from), each.height});
    if (each.right > to) left.push_back({std::max(each.left, to), each.right, each.height});
  }
  surfaces = std::move(left);
}

}  // namespace

void Ground::Describe(Type<Ground>& type) {
  type.Fields<&Ground::art, &Ground::concrete, &Ground::blocks, &Ground::holes, &Ground::hills,
              &Ground::outskirts, &Ground::order>();
}

const Sprite* Ground::Art(const char* name) const { return Sprites::Find(art + "/" + name); }

void Ground::OnCreate() {
  if (blocks.empty()) return;
  HeapUp();
  std::vector<Vec2> corners;
  for (const Bank& bank : banks) corners.insert(corners.end(), {bank.area.min, bank.area.max});
  const Rect area = BoxOf(corners);
  if (const Vec2 size = area.Size(); !(std::max(size.x, size.y) <= longestSide))
    throw std::runtime_error(fmt::format("{:g} by {:g} units are too much ground", size.x, size.y));
  PixelGrid pixels(area.min, static_cast<int>(std::lround(area.Size().x / PixelGrid::cell)),
                   static_cast<int>(std::lround(area.Size().y / PixelGrid::cell)));
  for (const Bank& bank : banks) Fill(pixels, bank);
  for (const Rect& hole : holes) Hollow(pixels, hole);

  LayStrata(area);
  FindSurfaces();
  if (!concrete) Grow();
  BuildBackWall();
  auto* sprite = Get<DestructibleSprite>();
  if (!sprite) sprite = &Object().Add<DestructibleSprite>();
  sprite->SetPixels(std::move(pixels));
  sprite->split.Add(this, &Ground::AddPieces);
  auto& mesh = Object().Add<MeshRenderer>();
  mesh.order = order;
  all.push_back({sprite, mesh});
}

void Ground::HeapUp() {
  std::vector<Bank> slopes;
  SlopeDown(slopes);
  for (const Rect& block : blocks) banks.push_back({block, block.max.y, block.max.y});
  for (const Polygon& hill : hills)
    for (std::size_t i = 1; i < hill.size(); ++i)
      if (hill[i].x > hill[i - 1].x) slopes.push_back(BankUnder(hill[i - 1], hill[i], BoxOf(hill).min.y));
  banks.insert(banks.end(), slopes.begin(), slopes.end());
  // The lower one is painted later: it is a layer that goes on under whatever stands on it.
  std::stable_sort(banks.begin(), banks.end(),
                   [](const Bank& a, const Bank& b) { return a.area.max.y > b.area.max.y; });
  for (Bank& bank : banks) bank.artTop = ArtTop(bank);
}

Ground::Bank Ground::BankUnder(Vec2 from, Vec2 to, double bottom) {
  return {{{from.x, bottom}, {to.x, std::max(from.y, to.y)}}, from.y, to.y};
}

void Ground::SlopeDown(std::vector<Bank>& slopes) {
  const auto [from, to] = outskirts;
  Rect hill{{from, 0}, {from, -longestSide}};
  double plain = -longestSide;
  for (const Rect& block : blocks) {
    if (block.max.x >= to) plain = std::max(plain, block.max.y);
    if (block.max.x >= from && block.max.x < to && block.max.y > hill.max.y) hill = block;
  }
  if (plain == -longestSide || hill.max.y <= plain) return;

  const double start = hill.max.x, foot = std::min(start + hill.max.y - plain, to);
  const double bottom = std::min(hill.min.y, plain);
  if (bottom < plain)  // the plain stands beside the hill, not below it
    for (Rect& block : blocks)
      if (block.min.x == start) block.min.x = foot;
  const Bank slope = BankUnder(hill.max, {foot, plain}, bottom);
  for (Rect& block : blocks)  // layers of the hill end in the open
    if (block.max.x >= start && block.max.x < foot && block.max.y < slope.TopAt(block.max.x))
      block.max.x = start + (foot - start) * (hill.max.y - block.max.y) / (hill.max.y - plain);
  slopes.push_back(slope);
}

void Ground::Fill(PixelGrid& pixels, const Bank& bank) {
  if (bank.IsLevel()) return pixels.Fill(bank.area, true);
  constexpr double half = PixelGrid::cell / 2;
  const Vec2 first = bank.area.min + Vec2{half, half};
  for (int x = pixels.ColumnAt(first.x); x <= pixels.ColumnAt(bank.area.max.x - half); ++x)
    for (int y = pixels.RowAt(first.y); y < pixels.Height(); ++y) {
      const Vec2 center = pixels.CenterOf(x, y);
      const double covered =
          (bank.TopAt(center.x) - center.y) / PixelGrid::cell + 0.5;  // soft, or it has steps
      if (covered <= 0) break;
      pixels.SetOriginal(x, y, std::max(pixels.At(x, y), static_cast<int>(std::min(covered, 1.0) * 255)));
    }
}

// With round corners, but a flat floor where one can walk in.
void Ground::Hollow(PixelGrid& pixels, const Rect& hole) const {
  const bool isRoom =
      std::any_of(blocks.begin(), blocks.end(), [&](const Rect& block) { return block.min.y == hole.min.y; });
  for (double y = hole.min.y; y < hole.max.y - PixelGrid::cell / 2; y += PixelGrid::cell) {
    const double toTop = hole.max.y - y, toFloor = isRoom ? hollowCorner : y - hole.min.y + PixelGrid::cell;
    const double rise = std::max(0.0, hollowCorner - std::min(toTop, toFloor));
    const double inset = hollowCorner - std::sqrt(hollowCorner * hollowCorner - rise * rise);
    pixels.Fill({{hole.min.x + inset, y}, {hole.max.x - inset, y + PixelGrid::cell}}, false);
  }
}

void Ground::FindSurfaces() {
  for (const Bank& bank : banks) {
    if (!bank.IsLevel()) continue;
    const double top = bank.area.max.y;
    std::vector<Surface> open{{bank.area.min.x, bank.area.max.x, top}};
    for (const Bank& other : banks)
      if (other.area.min.y <= top && other.area.max.y > top) Cover(open, other.area.min.x, other.area.max.x);
    for (const Rect& hole : holes)
      if (hole.min.y < top && hole.max.y >= top) Cover(open, hole.min.x, hole.max.x);
    surfaces.insert(surfaces.end(), open.begin(), open.end());
  }
}

void Ground::Grow() {
  static const char* const kinds[] = {"tuft-1",   "tuft-2",   "tuft-3",  "tuft-2", "daisy",
                                      "tuft-1",   "bluebell", "tuft-3",  "poppy",  "mushroom",
                                      "pebble-1", "pebble-2", "pebble-3"};
  const double shift = Object().Position().x;
  for (const Surface& surface : surfaces) {
    const int last = static_cast<int>(std::floor((surface.right + shift) / plantSpacing));
    for (int place = static_cast<int>(std::ceil((surface.left + shift) / plantSpacing)); place <= last;
         ++place) {
      const unsigned chance = Scatter(place);
      if (chance % 5 > 1) continue;
      const double x = (place + (chance >> 8 & 255) / 512.0) * plantSpacing - shift;
      if (x < surface.left + 0.5 || x > surface.right - 0.5) continue;
      plants.push_back({{x, surface.height}, Art(kinds[(chance >> 16) % std::size(kinds)])});
    }
  }
}

// A bank that lies all under a level one continues its picture.
double Ground::ArtTop(const Bank& bank) const {
  const Rect& area = bank.area;
  for (const Bank& other : banks)
    if (other.IsLevel() && other.area.min.y <= area.max.y && other.area.max.y > area.max.y &&
        other.area.min.x <= area.min.x && other.area.max.x >= area.max.x)
      return ArtTop(other);
  return area.max.y;
}

// Concrete is poured level. Layers of earth follow the surface, but never steeply: they rise to meet those of
// a hill. Else its sides would go on as cuts through all the soil below.
void Ground::LayStrata(const Rect& whole) {
  // Where another sprite continues the ground, polygons reach half a cell further.
  constexpr Vec2 below{PixelGrid::cell, PixelGrid::cell}, beside{PixelGrid::cell, 0};
  if (concrete) {
    for (const Bank& bank : banks) {
      const Rect wider{bank.area.min - below, bank.area.max + beside};
      strata.push_back({wider, bank.TopAt(wider.min.x), bank.TopAt(wider.max.x), bank.artTop});
    }
    return;
  }
  const Vec2 first = whole.min - below, last = whole.max + beside;
  double lastRise = 0;
  for (double x = first.x; x < last.x - PixelGrid::cell / 2; x += PixelGrid::cell) {
    const double next = x + PixelGrid::cell, left = StrataTop(x), right = StrataTop(next);
    if (strata.empty() || std::abs(right - left - lastRise) > 1e-6)
      strata.push_back({{{x, first.y}, {}}, left});
    strata.back().area.max.x = next;
    strata.back().rightTop = right;
    lastRise = right - left;
  }
  for (Bank& each : strata) each.area.max.y = each.artTop = std::max(each.leftTop, each.rightTop);
}

double Ground::StrataTop(double x) const {
  constexpr double slope = 0.6;
  double top = -longestSide;
  for (const Bank& bank : banks) {
    const double nearest = std::clamp(x, bank.area.min.x, bank.area.max.x);
    top = std::max(top, bank.TopAt(nearest) - slope * std::abs(x - nearest));
  }
  return top;
}

int Ground::RepeatAt(double x) const {
  return static_cast<int>(std::floor((x + Object().Position().x) / artRepeat + 0.5));
}

void Ground::AddRepeated(std::span<MeshPart> mixed, const Polygon& polygon, const Bank& bank, double depth,
                         Vec2 offset) const {
  const Rect& area = bank.area;
  const Rect box = BoxOf(polygon);
  if (!area.Overlaps({box.min + offset, box.max + offset})) return;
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
    MeshPart& part = mixed[Scatter(repeat) % mixed.size()];
    for (Vec2& corner : piece) corner -= offset + Vec2{0, sunk(corner.x)};
    AddPolygon(part, piece, [&](Vec2 corner) {
      const Vec2 inGround = corner + offset;
      return Vec2{inGround.x - middle,
                  std::max(inGround.y + sunk(inGround.x) - bank.artTop, part.sprite->box.min.y)};
    });
  }
}

// Craters look onto it.
void Ground::BuildBackWall() {
  constexpr Color inTheDark{0.46, 0.4, 0.56};
  backWall = Object().Add<MeshRenderer>();
  backWall->order = backWallOrder;
  if (concrete) backWall->color = inTheDark;

  // With or without craters, nobody sees what lies behind.
  const auto size = [](const Rect& block) { return block.Size().x * block.Size().y; };
  const Rect& largest = *std::ranges::max_element(blocks, {}, size);
  constexpr double edge = 1;  // may be ragged
  auto& solid = Object().Add<SolidArea>();
  solid.area = {largest.min + Vec2{edge, edge}, largest.max - Vec2{edge, edge}};
  solid.order = backWallOrder;
}

// Only where it can be seen: elsewhere the ground is whole.
void Ground::ShowBackWall(const PixelGrid& pixels) const {
  constexpr double pieceWidth = 4, edge = 0.5;
  const auto isWhole = [&](const Rect& piece) {
    const Rect seen{piece.min - Vec2{edge, edge}, piece.max + Vec2{edge, edge}};
    return std::ranges::none_of(holes, [&](const Rect& hole) { return hole.Overlaps(seen); }) &&
           pixels.IsAsAtFirst({pixels.ColumnAt(seen.min.x), pixels.RowAt(seen.min.y),
                               pixels.ColumnAt(seen.max.x), pixels.RowAt(seen.max.y)});
  };
  MeshPart part{.sprite = Art(concrete ? "concrete" : "back-wall")};
  for (const Bank& bank : banks) {
    const auto& [min, max] = bank.area;
    for (double left = min.x; left < max.x; left += pieceWidth) {
      const double right = std::min(left + pieceWidth, max.x);
      if (isWhole({{left, min.y}, {right, max.y}})) continue;
      const Polygon outline{
          {left, min.y}, {right, min.y}, {right, bank.TopAt(right)}, {left, bank.TopAt(left)}};
      for (const Bank& each : strata) AddRepeated({&part, 1}, outline, each, allOfIt, {});
    }
  }
  backWall->SetParts({std::move(part)});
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
    each.version = each.sprite->Version();
    Dress(each);
  }
}

void Ground::Dress(Dressed& dressed) const {
  std::vector<MeshPart> parts;
  AddSoil(dressed, parts);
  if (!concrete) AddTurf(dressed, parts);
  const PixelGrid& original = all[0].sprite->Pixels();
  if (&dressed == &all[0]) ShowBackWall(original);
  MeshPart rim{.sprite = Art(concrete ? "rim-concrete" : "rim")};
  MeshPart ink = InkPart();
  for (OutlineLine& line : JoinOutlines(dressed.sprite->Tiles())) {
    Smooth(line);
    for (const OutlineRun& cut : RunsWhere(line, [&](Vec2 middle, Vec2 outwards) {
           return original.OriginalAlphaAt(middle + outwards * cutProbe + dressed.offset) >= halfAlpha;
         }))
      AddRim(dressed, line, cut, rim);
    AddInk(ink, line);
  }
  parts.push_back(std::move(rim));
  parts.push_back(std::move(ink));
  for (const Plant& plant : plants) AddPlant(dressed, plant, parts);
  if (!concrete) AddClods(dressed, parts);
  dressed.mesh->SetParts(std::move(parts));
}

void Ground::AddPlant(const Dressed& dressed, const Plant& plant, std::vector<MeshPart>& parts) const {
  const Vec2 foot = plant.foot - dressed.offset;
  const Rect& box = plant.sprite->box;
  for (const double side : {-1, 0, 1}) {
    const Vec2 below{foot.x + side * box.Size().x / 4, foot.y - 0.2};
    if (dressed.sprite->Pixels().AlphaAt(below) < halfAlpha) return;
  }
  parts.push_back(WholeSprite(*plant.sprite, [foot](Vec2 look) { return foot + look; }));
}

// Beside every crater lie two clods that the blast threw out.
void Ground::AddClods(const Dressed& dressed, std::vector<MeshPart>& parts) const {
  const PixelGrid& pixels = dressed.sprite->Pixels();
  const PixelGrid& original = all[0].sprite->Pixels();
  for (const Surface& surface : surfaces) {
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

void Ground::AddSoil(const Dressed& dressed, std::vector<MeshPart>& parts) const {
  std::vector<MeshPart> soils;
  for (const char* name : {"soil-1", "soil-2", "soil-3"})
    soils.push_back({.sprite = Art(concrete ? "concrete" : name)});
  for (const Bank& each : strata)
    for (const Shape& tile : dressed.sprite->Tiles())
      for (const Polygon& piece : tile.pieces) AddRepeated(soils, piece, each, allOfIt, dressed.offset);
  std::move(soils.begin(), soils.end(), std::back_inserter(parts));
}

void Ground::AddTurf(const Dressed& dressed, std::vector<MeshPart>& parts) const {
  MeshPart part{.sprite = Art("turf")};
  const double depth = -part.sprite->box.min.y;
  std::vector<Bank> lawns;
  for (const auto& [left, right, top] : surfaces)
    lawns.push_back({{{left, top - depth}, {right, top}}, top, top, top});
  for (const Bank& bank : banks)
    if (!bank.IsLevel() && bank.artTop == bank.area.max.y) {
      lawns.push_back(bank);
      lawns.back().area.min.y -= depth;  // at its foot it goes on into the plain's
    }
  for (const Bank& lawn : lawns)
    for (const Shape& tile : dressed.sprite->Tiles())
      for (const Polygon& piece : tile.pieces) AddRepeated({&part, 1}, piece, lawn, depth, dressed.offset);
  parts.push_back(std::move(part));
}

// A scorched strip along a stretch that a blast has made.
void Ground::AddRim(const Dressed& dressed, const OutlineLine& line, const OutlineRun& cut,
                    MeshPart& part) const {
  const std::size_t count = line.points.size(), length = cut.points.size() - (cut.closed ? 0 : 1);
  const auto at = [&](std::size_t i) { return line.points[i % count]; };
  const std::vector<Vec2> inwards = Miters(cut);
  std::vector<Vec2> across = inwards;
  // At its ends the strip follows the edge that goes on uncut.
  const auto follow = [&](std::size_t end, std::size_t step, Vec2& direction) {
    std::size_t next = end;
    while (Distance(at(next), at(end)) < rimDepth) {
      if (!line.closed && (next % count == 0 || next % count == count - 1) && next != end) return;
      next += step;
      if (next > end + step * count) return;
    }
    const Vec2 along = (at(next) - at(end)).Normalized();
    if (Dot(along, direction) > 0.3) direction = along;
  };
  if (!cut.closed) {
    follow(cut.first + count, count - 1, across.front());
    follow(cut.first + length, 1, across.back());
  }
  const PixelGrid& pixels = dressed.sprite->Pixels();
  constexpr double step = 0.15;
  double place = 0;  // in the rim's picture
  const auto addPair = [&](std::size_t i) {
    double depth = 0;
    while (depth < rimDepth && pixels.AlphaAt(cut.points[i] + inwards[i] * PixelGrid::cell +
                                              across[i] * (depth + step)) >= halfAlpha)
      depth += step;
    for (const double down : {0.0, depth})
      part.vertices.push_back(
          VertexOf(*part.sprite, cut.points[i] + across[i] * down, {place - rimLength / 2, -down}));
  };
  for (std::size_t i = 0; i < length; ++i) {
    const double side = Distance(cut.points[i], cut.points[(i + 1) % cut.points.size()]);
    if (place + side > rimLength) place = 0;  // the picture starts anew where it ends
    const auto corner = static_cast<std::uint16_t>(part.vertices.size());
    addPair(i);
    place += side;
    addPair((i + 1) % cut.points.size());
    for (const int each : {0, 2, 3, 0, 3, 1})
      part.indices.push_back(static_cast<std::uint16_t>(corner + each));
  }
}

}  // namespace quill
