#include "engine/terrain/terrain_edit.h"

#include <algorithm>

#include "engine/object/template.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/physics/queries.h"
#include "engine/render/renderer.h"

namespace quill {

namespace {

constexpr int smallestPiece = 30;  // in cells; what is smaller turns to dust
constexpr double earthGravity = 3.6;
constexpr double earthMassPerPixel = 0.015;

std::vector<DestructibleSprite*>& Live() {
  static std::vector<DestructibleSprite*> live;
  return live;
}

// Cuts a part out of a grid into one of its own, with the soft cells along its edge.
PixelGrid TakePart(const PixelGrid& from, const Parts& parts, int part) {
  const CellRect box = parts.All()[part].cells.Grown(1).Within(from.All());
  CellRect used;
  for (int y = box.bottom; y < box.top; ++y)
    for (int x = box.left; x < box.right; ++x)
      if (parts.At(x, y) == part) used.Include({x, y, x + 1, y + 1});
  used = used.Grown(1).Within(from.All());
  PixelGrid taken(from.AreaOf(used).min, used.right - used.left, used.top - used.bottom);
  for (int y = used.bottom; y < used.top; ++y)
    for (int x = used.left; x < used.right; ++x) {
      const int own = parts.At(x, y);
      const bool isEdge = own < 0 && (parts.At(x - 1, y) == part || parts.At(x + 1, y) == part ||
                                      parts.At(x, y - 1) == part || parts.At(x, y + 1) == part);
      if (own == part || isEdge) taken.SetOriginal(x - used.left, y - used.bottom, from.At(x, y));
    }
  return taken;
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

}  // namespace

void TerrainEdit::Add(DestructibleSprite& sprite) {
  Remove(sprite);
  Live().push_back(&sprite);
  if (!sprite.isGround) return;
  const Rect area = WorldArea(sprite, sprite.pixels.All());
  for (DestructibleSprite* each : Live()) LookBeside(*each, area);
}

void TerrainEdit::Remove(DestructibleSprite& sprite) {
  if (std::erase(Live(), &sprite) == 0 || !sprite.isGround) return;
  const Rect area = WorldArea(sprite, sprite.pixels.All());
  for (DestructibleSprite* each : Live()) LookBeside(*each, area);
}

Rect TerrainEdit::WorldArea(const DestructibleSprite& sprite, const CellRect& cells) {
  return BoxOf(sprite.pixels.AreaOf(cells.Grown(1)), sprite.Object().World());
}

int TerrainEdit::GroundAlphaAt(Vec2 world, const DestructibleSprite* except) {
  int alpha = 0;
  for (const DestructibleSprite* each : Live())
    if (each != except && each->isGround)
      alpha = std::max(alpha, each->pixels.AlphaAt(each->Object().ToLocal(world)));
  return alpha;
}

// Renews what a sprite knows of its neighbours: where one continues the ground, there is no outline.
void TerrainEdit::LookBeside(DestructibleSprite& sprite, const Rect& area) {
  PixelGrid& grid = sprite.pixels;
  if (!sprite.isGround || !WorldArea(sprite, grid.All()).Overlaps(area)) return;
  const auto look = [&](int x, int y) {
    const Vec2 world = sprite.Object().ToWorld(grid.CenterOf(x, y));
    if (!area.Contains(world)) return;
    const int alpha = GroundAlphaAt(world, &sprite);
    if (alpha == grid.At(x, y)) return;
    grid.Set(x, y, alpha);
    sprite.MarkOld({x, y, x + 1, y + 1});
  };
  for (int x = -1; x <= grid.Width(); ++x) {
    look(x, -1);
    look(x, grid.Height());
  }
  for (int y = 0; y < grid.Height(); ++y) {
    look(-1, y);
    look(grid.Width(), y);
  }
  sprite.Rebuild();
}

void TerrainEdit::Press(const StampShape::Pixels& shape, Vec2 center, Vec2 size, double angle,
                        unsigned layerMask) {
  const Affine turned = Affine::From(center, angle, size);
  const Affine frame{turned.xAxis, turned.yAxis, turned.Point({-0.5, -0.5})};
  for (DestructibleSprite* sprite : Live()) {
    if (sprite->indestructible || !(layerMask >> sprite->Object().Layer() & 1)) continue;
    const Affine& place = sprite->Object().World();
    const Affine local{place.InverseDirection(frame.xAxis), place.InverseDirection(frame.yAxis),
                       place.InversePoint(frame.origin)};
    const PixelGrid::Change change = sprite->pixels.Stamp(shape, local, mode);
    if (change.cells.Empty()) continue;
    sprite->isWhole = false;
    sprite->accumulatedDamage += std::max(0, change.lost);
    sprite->parts.Update(sprite->pixels, change.cells);
    sprite->MarkOld(change.cells);
    ChangeOf(*sprite).cells.Include(change.cells);
  }
}

TerrainEdit::Changed& TerrainEdit::ChangeOf(DestructibleSprite& sprite) {
  for (Changed& each : all)
    if (each.sprite == &sprite) return each;
  return all.emplace_back(Changed{sprite});
}

void TerrainEdit::Finish() {
  if (all.empty()) return;
  if (mode == StampMode::Cut) DropLooseGround();
  for (Changed& each : all)
    if (each.sprite->isGround) {
      const Rect area = WorldArea(*each.sprite, each.cells);
      for (DestructibleSprite* other : Live())
        if (other != each.sprite.Get()) LookBeside(*other, area);
      each.sprite->Rebuild();
      if (mode == StampMode::Heal) Lift(each);
    } else {
      Divide(each);
    }
  for (const Changed& each : all) {
    if (!each.sprite) continue;
    if (each.pieces.size() > 1)
      each.sprite->split.Raise(each.pieces);
    else
      each.sprite->modified.Raise(each.sprite->pixels.AreaOf(each.cells));
  }
}

// Ground stands on its sprite's lowest row, or on other ground that does.
void TerrainEdit::DropLooseGround() {
  const std::vector<DestructibleSprite*> sprites = Live();
  for (DestructibleSprite* sprite : sprites) {
    if (!sprite->isGround || sprite->indestructible) continue;
    for (bool again = true; again;) {
      again = false;
      const auto& parts = sprite->parts.All();
      for (int part = 0; part < static_cast<int>(parts.size()) && !again; ++part) {
        if (parts[part].touchesBottom) continue;
        const Island island = IslandOf(*sprite, part);
        if (island.isHeld) continue;
        Drop(island);
        again = true;  // the parts have new numbers
      }
    }
  }
}

TerrainEdit::Island TerrainEdit::IslandOf(DestructibleSprite& sprite, int part) {
  Island island{{{&sprite, part}}};
  for (std::size_t i = 0; i < island.members.size() && !island.isHeld; ++i) {
    const auto [owner, number] = island.members[i];
    const Parts::Part& found = owner->parts.All()[number];
    island.isHeld = found.touchesBottom || owner->indestructible;
    island.cellCount = std::max(island.cellCount, found.cellCount);
    const Rect area = WorldArea(*owner, found.cells);
    for (DestructibleSprite* other : Live()) {
      if (other == owner || !other->isGround || !WorldArea(*other, other->pixels.All()).Overlaps(area))
        continue;
      // Sprites may lie side by side or one over the other.
      for (int y = found.cells.bottom - 1; y <= found.cells.top; ++y)
        for (int x = found.cells.left - 1; x <= found.cells.right; ++x) {
          if (owner->parts.At(x, y) != number && owner->parts.At(x - 1, y) != number &&
              owner->parts.At(x + 1, y) != number && owner->parts.At(x, y - 1) != number &&
              owner->parts.At(x, y + 1) != number)
            continue;
          const Vec2 there = other->Object().ToLocal(owner->Object().ToWorld(owner->pixels.CenterOf(x, y)));
          const int touched = other->parts.At(other->pixels.ColumnAt(there.x), other->pixels.RowAt(there.y));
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

void TerrainEdit::Drop(const Island& island) {
  // Sprites that lie one over the other hold the same ground: the largest share falls, the others vanish.
  const auto largest =
      std::max_element(island.members.begin(), island.members.end(), [](const auto& a, const auto& b) {
        return a.sprite->parts.All()[a.part].cellCount < b.sprite->parts.All()[b.part].cellCount;
      });
  DestructibleSprite& source = *largest->sprite;
  PixelGrid taken = TakePart(source.pixels, source.parts, largest->part);
  for (const auto& [sprite, part] : island.members) {
    const CellRect cells = sprite->parts.All()[part].cells;
    for (int y = cells.bottom; y < cells.top; ++y)
      for (int x = cells.left; x < cells.right; ++x)
        if (sprite->parts.At(x, y) == part) sprite->pixels.Set(x, y, 0);
    sprite->parts.Update(sprite->pixels, cells);
    sprite->MarkOld(cells);
    ChangeOf(*sprite).cells.Include(cells);
  }

  const Vec2 middle = MiddleOf(taken);
  const Vec2 place = source.Object().ToWorld(middle);
  if (island.cellCount < smallestPiece) {
    source.crumbled.Raise(place, island.cellCount * PixelGrid::cell * PixelGrid::cell);
    return;
  }
  taken.MoveTo(taken.Corner() - middle);
  SceneObject& object = SceneObject::Create("GroundPiece", &source.Object());
  object.tag = source.Object().tag;
  object.SetPosition(place);
  Body& body = object.Add<Body>();
  body.SetGravityScale(earthGravity);
  auto& piece = object.Add<DestructibleSprite>();
  piece.massPerSolidPixel = earthMassPerPixel;
  piece.SetPixels(std::move(taken));
  Changed& changed = ChangeOf(source);
  if (changed.pieces.empty()) changed.pieces.push_back(source);
  changed.pieces.push_back(piece);
}

// The part with a cell that lies nearest to a point of the sprite's frame.
int NearestPart(const PixelGrid& grid, const Parts& parts, Vec2 point) {
  int nearest = 0;
  double distance = std::numeric_limits<double>::max();
  for (int y = 0; y < grid.Height(); ++y)
    for (int x = 0; x < grid.Width(); ++x) {
      const double away = (grid.CenterOf(x, y) - point).LengthSquared();
      if (away >= distance || parts.At(x, y) < 0) continue;
      distance = away;
      nearest = parts.At(x, y);
    }
  return nearest;
}

// The largest part stays the object that it was; the others become copies of it. What hangs on the whole goes
// with the part that it touches.
void TerrainEdit::Divide(Changed& changed) {
  DestructibleSprite& sprite = *changed.sprite;
  const Parts parts = sprite.parts;
  std::vector<int> order;
  for (int part = 0; part < static_cast<int>(parts.All().size()); ++part) order.push_back(part);
  std::stable_sort(order.begin(), order.end(),
                   [&](int a, int b) { return parts.All()[a].cellCount > parts.All()[b].cellCount; });
  const auto isDust = [&](int part) { return parts.All()[part].cellCount < smallestPiece; };
  if (order.empty() || isDust(order[0])) {
    sprite.Object().Destroy();
    return;
  }
  if (order.size() == 1) {
    sprite.Rebuild();
    return;
  }
  const PixelGrid whole = sprite.pixels;
  const Body* body = sprite.GetInParents<Body>();
  const Vec2 velocity = body ? body->Velocity() : Vec2{};
  const double spin = body ? body->AngularVelocity() : 0;
  const Vec2 center = body ? body->WorldMassCenter() : Vec2{};
  changed.pieces.push_back(sprite);
  std::vector<SceneObject*> owners(parts.All().size(), &sprite.Object());
  for (std::size_t i = 1; i < order.size(); ++i) {
    PixelGrid taken = TakePart(whole, parts, order[i]);
    if (isDust(order[i])) {
      sprite.crumbled.Raise(sprite.Object().ToWorld(MiddleOf(taken)),
                            parts.All()[order[i]].cellCount * PixelGrid::cell * PixelGrid::cell);
      continue;
    }
    SceneObject& copy = Instantiate(sprite.Object(), {.position = sprite.Object().Position(),
                                                      .angle = sprite.Object().Angle(),
                                                      .parent = sprite.Object().Parent(),
                                                      .active = false});
    while (SceneObject* child = copy.Child(0)) child->DestroyNow();
    copy.SetActive(true);
    owners[order[i]] = &copy;
    // Whoever held the whole holds the largest piece.
    for (Joint* joint : copy.GetAll<Joint>()) {
      joint->SetEnabled(false);
      joint->Destroy();
    }
    auto& piece = *copy.Get<DestructibleSprite>();
    piece.isWhole = false;
    piece.SetPixels(std::move(taken));
    if (Body* own = copy.Get<Body>(); own && body) {
      const Vec2 arm = own->WorldMassCenter() - center;
      own->SetVelocity(velocity + arm.Perpendicular() * (spin * degreesToRadians));
      own->SetAngularVelocity(spin);
    }
    changed.pieces.push_back(piece);
  }
  for (SceneObject* child : std::vector<SceneObject*>(sprite.Object().Children()))
    child->SetParent(owners[NearestPart(whole, parts, child->LocalPosition())]);
  sprite.SetPixels(TakePart(whole, parts, order[0]));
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

void Terrain::Stamp(const StampShape& shape, Vec2 centre, Vec2 size, double angle, StampMode mode,
                    unsigned layerMask) {
  TerrainEdit edit(mode);
  edit.Press(shape.Look(), centre, size, angle, layerMask);
  edit.Finish();
}

}  // namespace quill
