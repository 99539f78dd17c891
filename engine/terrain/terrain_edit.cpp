#include "engine/terrain/terrain_edit.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numeric>
#include <span>

#include "engine/object/template.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/physics/queries.h"
#include "engine/render/sprite_renderer.h"

namespace quill {

namespace {

constexpr int smallestPiece = 30;  // in cells; smaller pieces turn to dust
constexpr double earthGravity = 3.6;
constexpr double earthMassPerPixel = 0.015;

std::vector<DestructibleSprite*>& LiveSprites() {
  static std::vector<DestructibleSprite*> live;
  return live;
}

Vec2 MiddleOf(const PixelGrid& grid) {
  Vec2 sum;
  int count = 0;
  for (int y = 0; y < grid.Height(); ++y)
    for (int x = 0; x < grid.Width(); ++x)
      if (grid.IsSolid(x, y)) {
        sum += grid.CenterOf(x, y);
        ++count;
      }
  return count ? sum / count : grid.Area().Center();
}

// Indices of the parts, largest first.
std::vector<int> PartsBySize(const ConnectedParts& parts) {
  std::vector<int> order(parts.All().size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, std::greater(), [&](int part) { return parts.All()[part].cellCount; });
  return order;
}

// The edge of the sprite that currently points down.
ConnectedParts::Edge LowestEdge(const SceneObject& object) {
  const Vec2 down = object.World().InverseDirection({0, -1});
  if (std::abs(down.y) >= std::abs(down.x)) return down.y < 0 ? ConnectedParts::Bottom : ConnectedParts::Top;
  return down.x < 0 ? ConnectedParts::Left : ConnectedParts::Right;
}

void RaiseCrumbledEvent(DestructibleSprite& sprite, Vec2 middle, int cells) {
  sprite.crumbled.Raise(sprite.Object().ToWorld(middle), cells * PixelGrid::cell * PixelGrid::cell);
}

}  // namespace

void TerrainEdit::Register(DestructibleSprite& sprite) {
  Unregister(sprite);
  LiveSprites().push_back(&sprite);
  if (!sprite.isGround) return;
  const Rect area = WorldArea(sprite, sprite.pixels.All());
  for (DestructibleSprite* each : LiveSprites()) UpdateBorderCells(*each, area);
}

void TerrainEdit::Unregister(DestructibleSprite& sprite) {
  if (std::erase(LiveSprites(), &sprite) == 0 || !sprite.isGround) return;
  const Rect area = WorldArea(sprite, sprite.pixels.All());
  for (DestructibleSprite* each : LiveSprites()) UpdateBorderCells(*each, area);
}

Rect TerrainEdit::WorldArea(const DestructibleSprite& sprite, const CellRect& cells) {
  return BoxOf(sprite.pixels.AreaOf(cells.Grown(1)), sprite.Object().World());
}

int TerrainEdit::AlphaAt(Vec2 world, std::span<DestructibleSprite* const> grounds) {
  int alpha = 0;
  for (const DestructibleSprite* each : grounds)
    if (each->isGround) alpha = std::max(alpha, each->pixels.AlphaAt(each->Object().ToLocal(world)));
  return alpha;
}

// Updates the border cells of a sprite, which hold the alpha of adjacent ground. Where another sprite
// continues the ground, there is no outline.
void TerrainEdit::UpdateBorderCells(DestructibleSprite& sprite, const Rect& area) {
  PixelGrid& grid = sprite.pixels;
  const Rect own = WorldArea(sprite, grid.All());
  if (!sprite.isGround || !own.Overlaps(area)) return;
  std::vector<DestructibleSprite*> neighbors = LiveSprites();
  std::erase_if(neighbors, [&](const DestructibleSprite* each) {
    return each == &sprite || !WorldArea(*each, each->pixels.All()).Overlaps(own);
  });
  const auto look = [&](int x, int y) {
    const Vec2 world = sprite.Object().ToWorld(grid.CenterOf(x, y));
    if (!area.Contains(world)) return;
    const int alpha = AlphaAt(world, neighbors);
    if (alpha == grid.AlphaOfCell(x, y)) return;
    grid.Set(x, y, alpha);
    sprite.MarkOutdated({x, y, x + 1, y + 1});
  };
  for (int x = -1; x <= grid.Width(); ++x) {
    look(x, -1);
    look(x, grid.Height());
  }
  for (int y = 0; y < grid.Height(); ++y) {
    look(-1, y);
    look(grid.Width(), y);
  }
  sprite.RebuildOutdatedTiles();
}

void TerrainEdit::ApplyStamp(const StampShape::Pixels& shape, Vec2 center, Vec2 size, double angle,
                             unsigned layerMask) {
  const Affine turned = Affine::From(center, angle, size);
  const Affine frame{turned.xAxis, turned.yAxis, turned.Point({-0.5, -0.5})};
  for (DestructibleSprite* sprite : LiveSprites()) {
    if (sprite->indestructible || !(layerMask >> sprite->Object().Layer() & 1)) continue;
    const Affine& transform = sprite->Object().World();
    const Affine local{transform.InverseDirection(frame.xAxis), transform.InverseDirection(frame.yAxis),
                       transform.InversePoint(frame.origin)};
    const CellRect changed = sprite->pixels.ApplyStamp(shape, local, mode);
    if (changed.Empty()) continue;
    sprite->isWhole = false;
    sprite->parts.Update(sprite->pixels, changed);
    sprite->MarkOutdated(changed);
    FindOrAddChange(*sprite).cells.Include(changed);
  }
}

TerrainEdit::Changed& TerrainEdit::FindOrAddChange(DestructibleSprite& sprite) {
  for (Changed& each : all)
    if (each.sprite == &sprite) return each;
  return all.emplace_back(Changed{sprite});
}

void TerrainEdit::Finish() {
  if (all.empty()) return;
  if (mode == StampMode::Cut) LetLooseGroundFall();
  for (Changed& each : all)
    if (each.sprite->isGround) {
      const Rect area = WorldArea(*each.sprite, each.cells);
      for (DestructibleSprite* other : LiveSprites())
        if (other != each.sprite.Get()) UpdateBorderCells(*other, area);
      each.sprite->RebuildOutdatedTiles();
      if (mode == StampMode::Heal) Lift(each);
    } else {
      SplitIntoPieces(each);
    }
  for (const Changed& each : all) {
    if (!each.sprite) continue;
    if (each.pieces.size() > 1)
      each.sprite->split.Raise(each.pieces);
    else
      each.sprite->modified.Raise(each.sprite->pixels.AreaOf(each.cells));
    if (each.sprite) each.sprite->changed.Raise();
  }
}

// Ground counts as held if it touches the lowest edge of its sprite. Both halves of a horizontal girder would
// still do so after a cut. That's why each half of a cut girder needs other ground that holds it.
void TerrainEdit::NoteCutThrough(DestructibleSprite& sprite) {
  const auto isPiece = [](const ConnectedParts::Part& part) { return part.cellCount >= smallestPiece; };
  const ConnectedParts::Edge lowest = LowestEdge(sprite.Object());
  const bool isTurned = lowest == ConnectedParts::Left || lowest == ConnectedParts::Right;
  const bool lies = (sprite.pixels.Width() > sprite.pixels.Height()) != isTurned;
  if (lies && sprite.Get<SpriteRenderer>() && std::ranges::count_if(sprite.parts.All(), isPiece) > 1)
    sprite.isCutThrough = true;
}

bool TerrainEdit::IsSelfSupporting(const DestructibleSprite& sprite, int part) {
  return !sprite.isCutThrough && sprite.parts.All()[part].touches[LowestEdge(sprite.Object())];
}

// Support comes from the sprite's lowest edge or from other supported ground.
void TerrainEdit::LetLooseGroundFall() {
  const std::vector<DestructibleSprite*> sprites = LiveSprites();
  for (DestructibleSprite* sprite : sprites) {
    if (!sprite->isGround || sprite->indestructible) continue;
    NoteCutThrough(*sprite);
    for (bool again = true; again;) {
      again = false;
      const auto& parts = sprite->parts.All();
      for (int part = 0; part < static_cast<int>(parts.size()) && !again; ++part) {
        if (IsSelfSupporting(*sprite, part)) continue;
        const Island island = IslandOf(*sprite, part);
        if (island.isSupported) continue;
        LetFall(island);
        again = true;  // the parts have new indices
      }
    }
  }
}

TerrainEdit::Island TerrainEdit::IslandOf(DestructibleSprite& sprite, int part) {
  Island island{{{&sprite, part}}};
  for (std::size_t i = 0; i < island.members.size() && !island.isSupported; ++i) {
    const auto [owner, number] = island.members[i];
    const ConnectedParts::Part& found = owner->parts.All()[number];
    island.isSupported = IsSelfSupporting(*owner, number) || owner->indestructible;
    island.cellCount = std::max(island.cellCount, found.cellCount);
    const Rect area = WorldArea(*owner, found.cells);
    for (DestructibleSprite* other : LiveSprites()) {
      if (other == owner || !other->isGround || !WorldArea(*other, other->pixels.All()).Overlaps(area))
        continue;
      // Sprites may be side by side or overlap.
      for (int y = found.cells.bottom - 1; y <= found.cells.top; ++y)
        for (int x = found.cells.left - 1; x <= found.cells.right; ++x) {
          if (!owner->parts.Touches(number, x, y)) continue;
          const Vec2 there = other->Object().ToLocal(owner->Object().ToWorld(owner->pixels.CenterOf(x, y)));
          const int touched =
              other->parts.PartAt(other->pixels.ColumnAt(there.x), other->pixels.RowAt(there.y));
          if (touched < 0) continue;
          const bool isKnown =
              std::any_of(island.members.begin(), island.members.end(),
                          [&](const auto& each) { return each.sprite == other && each.part == touched; });
          if (!isKnown) island.members.push_back({other, touched});
        }
    }
  }
  return island;
}

void TerrainEdit::LetFall(const Island& island) {
  // Overlapping sprites contain copies of the same ground: the largest falls, the others are removed.
  const auto largest =
      std::max_element(island.members.begin(), island.members.end(), [](const auto& a, const auto& b) {
        return a.sprite->parts.All()[a.part].cellCount < b.sprite->parts.All()[b.part].cellCount;
      });
  DestructibleSprite& source = *largest->sprite;
  PixelGrid taken = source.parts.Take(largest->part, source.pixels);
  for (const auto& [sprite, part] : island.members) {
    const CellRect cells = sprite->parts.All()[part].cells;
    for (int y = cells.bottom; y < cells.top; ++y)
      for (int x = cells.left; x < cells.right; ++x)
        if (sprite->parts.PartAt(x, y) == part) sprite->pixels.Set(x, y, 0);
    sprite->parts.Update(sprite->pixels, cells);
    sprite->MarkOutdated(cells);
    FindOrAddChange(*sprite).cells.Include(cells);
  }

  const Vec2 middle = MiddleOf(taken);
  if (island.cellCount < smallestPiece) return RaiseCrumbledEvent(source, middle, island.cellCount);
  Changed& changed = FindOrAddChange(source);
  if (changed.pieces.empty()) changed.pieces.push_back(source);
  if (source.Get<SpriteRenderer>()) {  // a girder keeps its own picture
    changed.pieces.push_back(BreakOff(source, std::move(taken)));
    return;
  }
  taken.MoveTo(taken.Corner() - middle);
  SceneObject& object = SceneObject::Create("GroundPiece", &source.Object());
  object.tag = source.Object().tag;
  object.SetPosition(source.Object().ToWorld(middle));
  Body& body = object.Add<Body>();
  body.SetGravityScale(earthGravity);
  auto& piece = object.Add<DestructibleSprite>();
  piece.massPerSolidPixel = earthMassPerPixel;
  piece.SetPixels(std::move(taken));
  changed.pieces.push_back(piece);
}

// The largest part keeps the original object, the others become copies. Children go with the nearest part.
void TerrainEdit::SplitIntoPieces(Changed& changed) {
  DestructibleSprite& sprite = *changed.sprite;
  const ConnectedParts parts = sprite.parts;
  const std::vector<int> order = PartsBySize(parts);
  const auto cellsOf = [&](int part) { return parts.All()[part].cellCount; };
  if (order.empty() || cellsOf(order[0]) < smallestPiece) return sprite.Object().Destroy();
  if (order.size() == 1) return sprite.RebuildOutdatedTiles();

  const PixelGrid whole = sprite.pixels;
  changed.pieces.push_back(sprite);
  std::vector<SceneObject*> owners(parts.All().size(), &sprite.Object());
  for (const int part : std::span(order).subspan(1)) {
    PixelGrid taken = parts.Take(part, whole);
    if (cellsOf(part) < smallestPiece) {
      RaiseCrumbledEvent(sprite, MiddleOf(taken), cellsOf(part));
      continue;
    }
    DestructibleSprite& piece = BreakOff(sprite, std::move(taken));
    owners[part] = &piece.Object();
    changed.pieces.push_back(piece);
  }
  for (SceneObject* child : std::vector<SceneObject*>(sprite.Object().Children()))
    child->SetParent(owners[parts.PartNearestTo(child->LocalPosition(), whole)]);
  sprite.SetPixels(parts.Take(order[0], whole));
}

// Creates the object for a piece that broke off. It keeps the motion of the whole, but none of its joints.
DestructibleSprite& TerrainEdit::BreakOff(DestructibleSprite& whole, PixelGrid pixels) {
  const SceneObject& object = whole.Object();
  SceneObject& copy = Instantiate(
      object,
      {.position = object.Position(), .angle = object.Angle(), .parent = object.Parent(), .active = false});
  while (SceneObject* child = copy.Child(0)) child->DestroyNow();
  if (Body* own = copy.Get<Body>(); own && own->Kind() == BodyType::Static) own->SetKind(BodyType::Dynamic);
  copy.SetActive(true);
  // The joints stay with the largest piece.
  for (Joint* joint : copy.GetAll<Joint>()) {
    joint->SetEnabled(false);
    joint->Destroy();
  }
  auto& piece = *copy.Get<DestructibleSprite>();
  piece.isWhole = false;
  piece.SetPixels(std::move(pixels));
  const Body* from = whole.GetInParents<Body>();
  if (Body* own = copy.Get<Body>(); own && from) {
    own->SetVelocity(from->VelocityAt(own->WorldMassCenter()));
    own->SetAngularVelocity(from->AngularVelocity());
    own->Wake();  // the original may have been asleep
  }
  return piece;
}

void TerrainEdit::Lift(const Changed& changed) {
  const Rect area = WorldArea(*changed.sprite, changed.cells);
  Collider* found[64];
  const std::uint32_t layers = Layers::TouchedBy(changed.sprite->Object().Layer());
  for (Collider* each :
       Physics::InBox(area.Center(), area.Size(), 0, found, {.layers = layers, .triggers = false})) {
    Body* body = each->AttachedBody();
    if (!body || body->Kind() != BodyType::Dynamic || !changed.sprite->IsSolidAt(body->WorldMassCenter()))
      continue;
    auto& buried = changed.sprite->buried;
    if (std::find(buried.begin(), buried.end(), body) == buried.end()) buried.push_back(body);
  }
}

void Terrain::ApplyStamp(const StampShape& shape, Vec2 center, Vec2 size, double angle, StampMode mode,
                         unsigned layerMask) {
  TerrainEdit edit(mode);
  edit.ApplyStamp(shape.LoadPixels(), center, size, angle, layerMask);
  edit.Finish();
}

bool Terrain::IsGroundAt(Vec2 position) { return TerrainEdit::AlphaAt(position, LiveSprites()) >= halfAlpha; }

}  // namespace quill
