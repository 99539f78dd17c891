#include "engine/terrain/destructible_sprite.h"

#include <algorithm>
#include <cmath>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/sprite_pixels.h"
#include "engine/render/sprite_renderer.h"
#include "engine/terrain/cut_picture.h"
#include "engine/terrain/terrain_edit.h"

namespace quill {

COMPONENT(DestructibleSprite);

namespace {

constexpr double groundFriction = 0.6;
constexpr double liftingSpeed = 10;

template <class T>
T& GetOrAdd(SceneObject& object) {
  if (T* found = object.Get<T>()) return *found;
  T& added = object.Add<T>();
  added.SetFriction(groundFriction);
  return added;
}

PixelGrid PixelsOf(const Sprite& sprite) {
  const Vec2 size = sprite.Size() / PixelGrid::cell;
  PixelGrid grid(sprite.box.min, static_cast<int>(std::ceil(size.x - 0.01)),
                 static_cast<int>(std::ceil(size.y - 0.01)));
  const AlphaPicture& picture = AlphaOf(sprite);
  for (int y = 0; y < grid.Height(); ++y)
    for (int x = 0; x < grid.Width(); ++x)
      grid.SetOriginal(x, y, static_cast<int>(picture.AlphaAt(grid.CenterOf(x, y))));
  return grid;
}

// Builds the chains for the skin collider. Each chain also gets the adjacent corners in the neighboring
// tiles, because bodies would trip at the seams otherwise.
struct SkinChains {
  const std::vector<Shape>& tiles;
  int across, up;

  SurfaceCollider::Chain Along(const Shape::Stretch& stretch, int column, int row) const {
    const std::vector<Vec2>& points = stretch.points;
    const std::size_t count = points.size();
    SurfaceCollider::Chain chain{points};
    if (stretch.closed) {
      chain.points.push_back(points[0]);
      chain.before = points[count - 1];
      chain.after = points[1];
      return chain;
    }
    // Where another sprite continues the ground, its next corner isn't known. Assume a straight line.
    const Vec2 *before = CornerBeyond(points[0], false, column, row),
               *after = CornerBeyond(points[count - 1], true, column, row);
    chain.before = before ? *before : points[0] * 2 - points[1];
    chain.after = after ? *after : points[count - 1] * 2 - points[count - 2];
    return chain;
  }

 private:
  // If `follows` is set, the second point of the stretch that starts at `end`. Otherwise the second to last
  // point of the stretch that ends there. Null if there is none.
  const Vec2* CornerBeyond(Vec2 end, bool follows, int column, int row) const {
    for (int y = std::max(0, row - 1); y <= std::min(up - 1, row + 1); ++y)
      for (int x = std::max(0, column - 1); x <= std::min(across - 1, column + 1); ++x)
        for (const Shape::Stretch& each : tiles[y * across + x].outline) {
          if (each.closed) continue;
          if (follows && each.points.front() == end) return &each.points[1];
          if (!follows && each.points.back() == end) return &each.points[each.points.size() - 2];
        }
    return nullptr;
  }
};

}  // namespace

void DestructibleSprite::Describe(Type<DestructibleSprite>& type) {
  type.AddFields<&DestructibleSprite::indestructible, &DestructibleSprite::massPerSolidPixel>();
}

void DestructibleSprite::OnCreate() {
  core = GetOrAdd<CoreCollider>(Object());
  const SpriteRenderer* renderer = Get<SpriteRenderer>();
  if (pixels.Width() == 0 && renderer && renderer->sprite && renderer->sprite->texture)
    SetPixels(PixelsOf(*renderer->sprite));
  if (renderer && !Get<CutPicture>()) Object().Add<CutPicture>();
}

void DestructibleSprite::SetPixels(PixelGrid grid) {
  pixels = std::move(grid);
  parts = {};
  shapes.clear();
  if (IsActiveAndEnabled()) OnEnable();
}

// The type of the body may have changed while this was disabled, so check again whether this is ground.
void DestructibleSprite::OnEnable() {
  if (pixels.Width() == 0) return;  // the pixels haven't been set yet
  const Body* body = GetInParents<Body>();
  const bool wasGround = isGround;
  isGround = !body || body->Kind() == BodyType::Static;
  if (isGround && !skin) skin = GetOrAdd<SurfaceCollider>(Object());
  if (skin) skin->SetEnabled(isGround);
  core->SetPurpose(isGround ? Collider::Purpose::QueriesOnly : Collider::Purpose::Everything);
  if (shapes.empty() || wasGround != isGround) {
    const std::size_t tileCount = isGround ? pixels.TileCount() : 1;
    for (std::size_t tile = tileCount; tile < shapes.size(); ++tile)
      core->SetTile(static_cast<int>(tile), {});
    shapes.assign(tileCount, {});
    isOutdated.assign(tileCount, true);
    versions.resize(tileCount);
    parts.Update(pixels, pixels.All());
  }
  TerrainEdit::Register(*this);
  RebuildOutdatedTiles();
}

void DestructibleSprite::OnDisable() { TerrainEdit::Unregister(*this); }

void DestructibleSprite::MarkOutdated(const CellRect& cells) {
  if (!isGround) {
    isOutdated[0] = true;
    return;
  }
  const CellRect tiles = pixels.TileRangeFor(cells);
  for (int row = tiles.bottom; row < tiles.top; ++row)
    for (int column = tiles.left; column < tiles.right; ++column)
      isOutdated[row * pixels.TileColumns() + column] = true;
}

void DestructibleSprite::RebuildOutdatedTiles() {
  static Tracer tracer;
  CellRect changed;
  const int across = isGround ? pixels.TileColumns() : 1;
  for (int tile = 0; tile < static_cast<int>(isOutdated.size()); ++tile) {
    if (!isOutdated[tile]) continue;
    isOutdated[tile] = false;
    shapes[tile] = tracer.Trace(isGround ? pixels.TileSamples(tile) : pixels.AllSamples());
    versions[tile] = version + 1;
    core->SetTile(tile, shapes[tile].pieces);
    changed.Include({tile % across, tile / across, tile % across + 1, tile / across + 1});
  }
  if (changed.Empty()) return;
  ++version;
  if (isGround)
    RebuildSurfaceCollider(changed.Grown(1).ClippedTo({0, 0, pixels.TileColumns(), pixels.TileRows()}));
  else
    UpdateMass();
}

void DestructibleSprite::RebuildSurfaceCollider(const CellRect& tiles) {
  const SkinChains chains{shapes, pixels.TileColumns(), pixels.TileRows()};
  for (int row = tiles.bottom; row < tiles.top; ++row)
    for (int column = tiles.left; column < tiles.right; ++column) {
      const int tile = row * pixels.TileColumns() + column;
      std::vector<SurfaceCollider::Chain> made;
      for (const Shape::Stretch& each : shapes[tile].outline) made.push_back(chains.Along(each, column, row));
      skin->SetTile(tile, std::move(made));
    }
}

void DestructibleSprite::UpdateMass() {
  int solid = 0;
  for (const ConnectedParts::Part& part : parts.All()) solid += part.cellCount;
  if (Body* body = GetInParents<Body>(); body && solid > 0) body->SetMass(solid * massPerSolidPixel);
}

void DestructibleSprite::OnPhysicsStep() {
  std::erase_if(buried, [this](const Ref<Body>& body) {
    if (!body || !IsSolidAt(body->WorldMassCenter())) return true;
    body->SetVelocity({body->Velocity().x, std::max(body->Velocity().y, liftingSpeed)});
    return false;
  });
}

}  // namespace quill
