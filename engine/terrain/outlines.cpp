#include "engine/terrain/outlines.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/render/sprite.h"
#include "engine/render/texture.h"
#include "engine/terrain/pixel_grid.h"

namespace quill {

namespace {

constexpr Color ink{0x2b / 255.f, 0x1b / 255.f, 0x36 / 255.f};
constexpr double maxStray = 0.07;  // maximum distance of a smoothed line from its corners
constexpr double longestMiter = 2;

// A column of white pixels that fade towards both ends.
std::shared_ptr<const Texture> MakeSoftEdgeTexture() {
  constexpr int height = 16;
  constexpr int fade = 3;
  Picture picture{1, height, {}};
  for (int y = 0; y < height; ++y)
    picture.pixels.insert(picture.pixels.end(), 4, 255 * std::min({fade, y, height - 1 - y}) / fade);
  return std::make_shared<Texture>(std::move(picture));
}

// Shared by all lines and bands, so that a heap of rubble takes only a few draw calls.
std::shared_ptr<const Texture> SoftEdgeTexture() {
  static const std::shared_ptr<const Texture> column = MakeSoftEdgeTexture();
  return column;
}

// Where both sides of a strip lie in the soft-edged texture, 0 to 1.
struct Sides {
  float outer, inner;
};
constexpr Sides soft{0, 1}, hard{0.5, 0.5};

// `across` returns the outer and inner side of the strip at each point of the line.
template <class Across>
void AddStrip(MeshPart& part, const OutlineLine& line, Sides sides, Across across) {
  const std::vector<Vec2> miters = Miters(line);
  const std::size_t count = line.points.size() + (line.closed ? 1 : 0);
  for (std::size_t i = 0; i < count; ++i) {
    const std::size_t at = i % line.points.size();
    const auto [outer, inner] = across(line.points[at], miters[at]);
    const auto next = static_cast<std::uint16_t>(part.vertices.size());
    part.vertices.push_back({float(outer.x), float(outer.y), 0.5f, sides.outer});
    part.vertices.push_back({float(inner.x), float(inner.y), 0.5f, sides.inner});
    if (i == 0) continue;
    for (const int corner : {-2, 0, 1, -2, 1, -1})
      part.indices.push_back(static_cast<std::uint16_t>(next + corner));
  }
}

// Joins parts of outlines whose ends meet at the borders of tiles.
class StretchJoiner {
 public:
  explicit StretchJoiner(const std::vector<const Shape::Stretch*>& open) : open(open), used(open.size()) {
    for (std::size_t i = 0; i < open.size(); ++i) {
      const Vec2 start = open[i]->points.front();
      starts.push_back({start.x, start.y, i});
    }
    std::sort(starts.begin(), starts.end());
  }

  // Builds the open lines first. Each begins with a part that doesn't continue another one. The remaining
  // parts form closed loops.
  void Join(std::vector<OutlineLine>& lines) {
    std::vector<bool> continues(open.size());
    for (std::size_t i = 0; i < open.size(); ++i)
      if (const std::size_t next = Following(i); next < open.size()) continues[next] = true;
    for (std::size_t i = 0; i < open.size(); ++i)
      if (!continues[i]) lines.push_back(LineFrom(i));
    for (std::size_t i = 0; i < open.size(); ++i)
      if (!used[i]) lines.push_back(LineFrom(i));
  }

 private:
  std::size_t Following(std::size_t i) const {
    const Vec2 end = open[i]->points.back();
    // If several parts start at `end`, take the last one.
    const auto after = std::upper_bound(starts.begin(), starts.end(), Start{end.x, end.y, open.size()});
    if (after == starts.begin()) return open.size();
    const auto [x, y, index] = *std::prev(after);
    return Vec2{x, y} == end ? index : open.size();
  }

  OutlineLine LineFrom(std::size_t from) {
    OutlineLine line{{open[from]->points.front()}};
    std::size_t at = from;
    for (; at < open.size() && !used[at]; at = Following(at)) {
      used[at] = true;
      line.points.insert(line.points.end(), open[at]->points.begin() + 1, open[at]->points.end());
    }
    if (at == from) {
      line.closed = true;
      line.points.pop_back();
    }
    return line;
  }

  const std::vector<const Shape::Stretch*>& open;
  using Start = std::tuple<double, double, std::size_t>;  // x, y, index in `open`
  std::vector<Start> starts;
  std::vector<bool> used;
};

}  // namespace

std::vector<OutlineLine> JoinOutlines(const std::vector<Shape>& tiles) {
  std::vector<OutlineLine> lines;
  std::vector<const Shape::Stretch*> open;
  for (const Shape& tile : tiles)
    for (const Shape::Stretch& stretch : tile.outline)
      if (stretch.closed)
        lines.push_back({stretch.points, true});
      else
        open.push_back(&stretch);
  StretchJoiner(open).Join(lines);
  return lines;
}

void Smooth(OutlineLine& line) {
  for (int round = 0; round < 2; ++round) {
    const std::vector<Vec2>& old = line.points;
    const std::size_t count = old.size();
    if (count < 3) return;
    std::vector<Vec2> points;
    for (std::size_t i = 0; i < count; ++i) {
      const Vec2 here = old[i];
      if (!line.closed && (i == 0 || i + 1 == count)) {
        points.push_back(here);
        continue;
      }
      const Vec2 before = old[(i + count - 1) % count] - here, after = old[(i + 1) % count] - here;
      const double lengthBefore = before.Length(), lengthAfter = after.Length();
      if (lengthBefore == 0 || lengthAfter == 0) continue;
      // 0 for a straight line, 1 if it turns back.
      const double bend = ((before / lengthBefore) + (after / lengthAfter)).Length() / 2;
      if (bend < 0.01) {
        points.push_back(here);
        continue;
      }
      const double cut = maxStray * (1 - bend) / bend;  // sharp corners stay sharp
      points.push_back(here + before * std::min(0.25, cut / lengthBefore));
      points.push_back(here + after * std::min(0.25, cut / lengthAfter));
    }
    line.points = std::move(points);
  }
}

std::vector<OutlineRun> RunsWhere(const OutlineLine& line,
                                  const std::function<bool(Vec2 middle, Vec2 outwards)>& test) {
  const std::size_t count = line.points.size(), sides = line.closed ? count : count - 1;
  std::vector<bool> passes(sides);
  for (std::size_t side = 0; side < sides; ++side) {
    const Vec2 from = line.points[side], to = line.points[(side + 1) % count];
    passes[side] = test((from + to) / 2, -(to - from).Normalized().Perpendicular());
  }
  if (std::find(passes.begin(), passes.end(), false) == passes.end()) return {{line}};
  std::vector<OutlineRun> runs;
  for (std::size_t side = 0; side < sides; ++side) {
    const bool begins = side == 0 ? !line.closed || !passes[sides - 1] : !passes[side - 1];
    if (!passes[side] || !begins) continue;
    OutlineRun run{{{line.points[side]}}, side};
    for (std::size_t at = side; (line.closed || at < sides) && passes[at % sides]; ++at)
      run.points.push_back(line.points[(at + 1) % count]);
    runs.push_back(std::move(run));
  }
  return runs;
}

MeshVertex SpriteVertex(const Sprite& sprite, Vec2 position, Vec2 pointInSprite) {
  const Vec2 size = sprite.Size();
  // Stay a pixel away from the border, or the neighboring picture in the atlas would bleed in.
  const auto inside = [&](double at, double length) {
    const double pixel = std::min(0.5, 1 / (length * sprite.density));
    return float(std::clamp(at / length, pixel, 1 - pixel));
  };
  return {float(position.x), float(position.y), inside(pointInSprite.x - sprite.box.min.x, size.x),
          inside(sprite.box.max.y - pointInSprite.y, size.y)};
}

void Append(MeshPart& part, const MeshPart& more) {
  const std::size_t first = part.vertices.size();
  part.vertices.insert(part.vertices.end(), more.vertices.begin(), more.vertices.end());
  for (const std::size_t each : more.indices)
    part.indices.push_back(static_cast<std::uint16_t>(first + each));
}

MeshPart Behind(const MeshPart& part, Vec2 point, Vec2 outwards) {
  constexpr std::size_t nowhere = -1;
  MeshPart kept{
      .texture = part.texture, .sprite = part.sprite, .color = part.color, .hasRimLight = part.hasRimLight};
  std::vector<std::size_t> places(part.vertices.size(), nowhere);  // new indices of the old vertices
  const auto add = [&](const MeshVertex& corner) {
    kept.vertices.push_back(corner);
    return kept.vertices.size() - 1;
  };
  const auto beyond = [&](std::size_t corner) {
    return Dot(Vec2{part.vertices[corner].x, part.vertices[corner].y} - point, outwards);
  };
  for (std::size_t i = 0; i < part.indices.size(); i += 3) {
    std::vector<std::size_t> polygon;
    for (std::size_t side = 0; side < 3; ++side) {
      const std::size_t from = part.indices[i + side], to = part.indices[i + (side + 1) % 3];
      const double before = beyond(from), after = beyond(to);
      if (before <= 0) {
        if (places[from] == nowhere) places[from] = add(part.vertices[from]);
        polygon.push_back(places[from]);
      }
      if ((before <= 0) == (after <= 0)) continue;
      const MeshVertex &a = part.vertices[from], &b = part.vertices[to];
      const auto share = static_cast<float>(before / (before - after));
      polygon.push_back(add({std::lerp(a.x, b.x, share), std::lerp(a.y, b.y, share),
                             std::lerp(a.u, b.u, share), std::lerp(a.v, b.v, share), a.color}));
    }
    for (std::size_t last = 2; last < polygon.size(); ++last)
      for (const std::size_t corner : {polygon[0], polygon[last - 1], polygon[last]})
        kept.indices.push_back(static_cast<std::uint16_t>(corner));
  }
  return kept;
}

MeshPart WholeSprite(const Sprite& sprite, const std::function<Vec2(Vec2)>& place) {
  MeshPart part{.sprite = &sprite};
  for (const Vec2 look : sprite.box.Corners())
    part.vertices.push_back(SpriteVertex(sprite, place(look), look));
  part.indices = {0, 1, 2, 0, 2, 3};
  return part;
}

MeshPart InkPart() { return ColorPart(ink); }

void AddInk(MeshPart& part, const OutlineLine& line, double width) {
  const double half = width / 2 * 1.2;  // compensates for the soft edges
  AddStrip(part, line, soft,
           [&](Vec2 point, Vec2 miter) { return std::pair(point - miter * half, point + miter * half); });
}

MeshPart ColorPart(const Color& color) { return {.texture = SoftEdgeTexture(), .color = color}; }

void AddBand(MeshPart& part, const OutlineLine& line, double depth,
             const std::function<bool(Vec2)>& isSolid) {
  constexpr int steps = 4;
  constexpr double margin = 0.07;  // the line may be slightly outside the solid area
  AddStrip(part, line, hard, [&](Vec2 point, Vec2 miter) {
    int step = 0;
    while (step < steps && isSolid(point + miter * (depth * (step + 1) / steps + margin))) ++step;
    return std::pair(point, point + miter * (depth * step / steps));
  });
}

namespace {

// One end of a strip that is drawn along a section of an outline, called a run. If the outline bends towards
// the strip there, the strip is cut off along the outline. If the outline bends away, the strip tapers off.
struct StripEnd {
  Vec2 across;
  bool runsOut = false;

  // Checks how the outline continues beyond the run. `end` is the index of the run's last point at this end.
  // Adding `step` to an index gives the next point in the direction away from the run.
  void Follow(const OutlineLine& line, std::size_t end, std::size_t step, double deepest) {
    const std::size_t count = line.points.size();
    const auto at = [&](std::size_t i) { return line.points[i % count]; };
    std::size_t next = end;
    while (Distance(at(next), at(end)) < deepest) {
      if (!line.closed && (next % count == 0 || next % count == count - 1) && next != end) return;
      next += step;
      if (next > end + step * count) return;
    }
    const Vec2 along = (at(next) - at(end)).Normalized();
    const double ahead = Dot(along, across);
    runsOut = ahead < -0.3;
    if (ahead > 0.3) across = along;
  }
};

}  // namespace

void AddRim(MeshPart& part, const OutlineLine& line, const OutlineRun& run, double deepest,
            const PixelGrid& pixels) {
  constexpr double pictureLength = 6, step = 0.15, rounding = 1e-6;
  const std::size_t length = run.points.size() - (run.closed ? 0 : 1);
  const std::vector<Vec2> inwards = Miters(run);
  StripEnd first{inwards.front()}, last{inwards.back()};
  if (!run.closed) {
    const std::size_t count = line.points.size();
    first.Follow(line, run.first + count, count - 1, deepest);
    last.Follow(line, run.first + length, 1, deepest);
  }
  std::vector<Vec2> across = inwards;
  across.front() = first.across;
  across.back() = last.across;

  double left = 0;  // length of the rest of the run
  for (std::size_t i = 0; i < length; ++i)
    left += Distance(run.points[i], run.points[(i + 1) % run.points.size()]);
  double place = 0, passed = 0;  // position in the picture, and length covered so far
  // Adds the two vertices at a share of the side from point i to the next one.
  const auto addPair = [&](std::size_t i, double share) {
    const std::size_t next = (i + 1) % run.points.size();
    const Vec2 at = Lerp(run.points[i], run.points[next], share);
    const Vec2 inward = Lerp(inwards[i], inwards[next], share), down = Lerp(across[i], across[next], share);
    const double most = std::min({deepest, first.runsOut ? passed : deepest, last.runsOut ? left : deepest});
    double depth = 0;
    while (depth < most && pixels.AlphaAt(at + inward * PixelGrid::cell + down * (depth + step)) >= halfAlpha)
      depth += step;
    for (const double each : {0.0, depth})
      part.vertices.push_back(
          SpriteVertex(*part.sprite, at + down * each, {place - pictureLength / 2, -each}));
  };
  for (std::size_t i = 0; i < length; ++i) {
    const double side = Distance(run.points[i], run.points[(i + 1) % run.points.size()]);
    for (double done = 0; side - done > rounding;) {  // split where the picture ends
      if (pictureLength - place < rounding) place = 0;
      const double piece = std::min(side - done, pictureLength - place);
      const auto corner = static_cast<std::uint16_t>(part.vertices.size());
      addPair(i, done / side);
      place += piece;
      passed += piece;
      left -= piece;
      done += piece;
      addPair(i, done / side);
      for (const int each : {0, 2, 3, 0, 3, 1})
        part.indices.push_back(static_cast<std::uint16_t>(corner + each));
    }
  }
}

std::vector<Vec2> Miters(const OutlineLine& line) {
  const std::size_t count = line.points.size();
  std::vector<Vec2> miters(count);
  for (std::size_t i = 0; i < count; ++i) {
    const bool first = !line.closed && i == 0, last = !line.closed && i + 1 == count;
    const Vec2 here = line.points[i];
    Vec2 in = (here - line.points[(i + count - 1) % count]).Normalized();
    Vec2 out = (line.points[(i + 1) % count] - here).Normalized();
    if (first) in = out;
    if (last) out = in;
    const Vec2 sum = (in + out).Perpendicular();
    const double length = sum.LengthSquared();
    miters[i] =
        length < 4 / (longestMiter * longestMiter) ? sum.Normalized() * longestMiter : sum * (2 / length);
  }
  return miters;
}

}  // namespace quill
