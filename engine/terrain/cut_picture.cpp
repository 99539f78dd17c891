#include "engine/terrain/cut_picture.h"

#include <algorithm>
#include <functional>
#include <map>

#include "engine/render/sprite_pixels.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/destructible_sprite.h"
#include "engine/terrain/outlines.h"

namespace quill {

COMPONENT(CutPicture);

namespace {

const Color hotMetal = Color::FromHex("#FFB04D");
constexpr double bandDepth = 0.18;
constexpr double beyondContour = 0.1;
constexpr double cutProbe = 0.15;  // an edge is a cut if the picture continues this far outside it

// How far to move each corner outwards. Where nothing was cut, the mesh extends a little beyond the outline,
// so that the picture's own soft edge is shown completely.
using Offsets = std::map<std::pair<double, double>, Vec2>;
template <class IsCut>
Offsets OffsetsBeyondContour(const std::vector<OutlineLine>& lines, IsCut isCut) {
  Offsets offsets;
  for (const OutlineLine& line : lines)
    for (const OutlineRun& contour : RunsWhere(line, std::not_fn(isCut))) {
      const std::vector<Vec2> inwards = Miters(contour);
      for (std::size_t i = 0; i < contour.points.size(); ++i)
        offsets[{contour.points[i].x, contour.points[i].y}] = inwards[i] * -beyondContour;
    }
  return offsets;
}

void Widen(Polygon& piece, const Offsets& outwardOffsets, const Rect& box) {
  for (Vec2& corner : piece) {
    const auto found = outwardOffsets.find({corner.x, corner.y});
    if (found == outwardOffsets.end()) continue;
    corner += found->second;
    corner = {std::clamp(corner.x, box.min.x, box.max.x), std::clamp(corner.y, box.min.y, box.max.y)};
  }
}

MeshRenderer& ReplaceWithMesh(SpriteRenderer& whole) {
  auto* mesh = whole.Get<MeshRenderer>();
  if (!mesh) mesh = &whole.Object().Add<MeshRenderer>();
  mesh->order = whole.order;
  mesh->color = whole.color;
  whole.SetEnabled(false);
  return *mesh;
}

}  // namespace

void CutPicture::OnLateFrame() {
  const auto* sprite = Get<DestructibleSprite>();
  if (!sprite || sprite->IsWhole() || drawnVersion == sprite->Version()) return;
  drawnVersion = sprite->Version();
  Redraw();
}

void CutPicture::Redraw() {
  auto* whole = Get<SpriteRenderer>();
  if (!whole || !whole->sprite) return;
  MeshRenderer& mesh = ReplaceWithMesh(*whole);
  MeshPart picture{.sprite = whole->sprite}, band = ColorPart(hotMetal), ink = InkPart();
  const auto* sprite = Get<DestructibleSprite>();
  const AlphaPicture& alpha = AlphaOf(*whole->sprite);
  const auto isCut = [&](Vec2 middle, Vec2 outwards) {
    return alpha.AlphaAt(middle + outwards * cutProbe) >= halfAlpha;
  };
  std::vector<OutlineLine> lines = JoinOutlines(sprite->Tiles());
  const auto outwardOffsets = OffsetsBeyondContour(lines, isCut);
  for (const Shape& tile : sprite->Tiles())
    for (Polygon piece : tile.pieces) {
      Widen(piece, outwardOffsets, whole->sprite->box);
      AddPolygon(picture, piece, [](Vec2 point) { return point; });
    }
  for (OutlineLine& line : lines) {
    Smooth(line);
    for (const OutlineRun& cut : RunsWhere(line, isCut)) {
      AddBand(band, cut, bandDepth, [&](Vec2 p) { return sprite->Pixels().AlphaAt(p) >= halfAlpha; });
      AddInk(ink, cut);
    }
  }
  mesh.SetParts({std::move(picture), std::move(band), std::move(ink)});
}

}  // namespace quill
