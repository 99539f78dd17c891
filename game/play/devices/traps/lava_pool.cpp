#include "game/play/devices/traps/lava_pool.h"

#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/physics/queries.h"
#include "engine/render/sorting_group.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/wave_renderer.h"
#include "engine/terrain/ground.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"

namespace quill {

COMPONENT(LavaPool);

namespace {

constexpr double depth = 4.5;     // of the original hole
constexpr double deepest = 17.5;  // depth to which craters are filled

}  // namespace

void LavaPool::Describe(Type<LavaPool>& type) { type.AddFields<&LavaPool::width>(); }

void LavaPool::OnCreate() {
  const double middle = Object().Position().x;
  Fill(middle - width / 2, middle + width / 2, depth);
  Ground::pools.push_back(&area);
}

void LavaPool::OnDestroy() { std::erase(Ground::pools, &area); }

void LavaPool::OnStart() {
  for (const Ground* each : World::FindAll<Ground>())
    if (auto* earth = each->Get<DestructibleSprite>()) earth->changed.Add(this, &LavaPool::Flow);
}

void LavaPool::Swallow(const SceneObject& thing) const {
  constexpr double speed = 7;
  const auto* picture = thing.Get<SpriteRenderer>();
  if (!picture || !picture->IsActiveAndEnabled()) return;  // metal that has been cut is drawn without it
  // What is drawn in front of the lava, such as enemies, can't sink behind it.
  if (thing.GetInParents<SortingGroup>() || picture->order > GetInChildren<WaveRenderer>()->order) return;
  const double inSight = picture->Bounds().max.y - Object().Position().y, seconds = inSight / speed;
  if (inSight <= 0) return;
  SceneObject& rest = SceneObject::Create("Sinking");
  rest.SetPosition(thing.Position());
  rest.SetAngle(thing.Angle());
  rest.SetLocalScale(thing.WorldScale());
  auto& copy = rest.Add<SpriteRenderer>();
  for (const FieldInfo& field : TypeOf<SpriteRenderer>().fields) field.copy(picture, &copy, CopyContext());
  Tween::MoveY(rest, thing.Position().y - inSight, seconds);
  rest.Destroy(seconds);
}

void LavaPool::Flow() {
  if (IsActiveAndEnabled()) Fill(ShoreX(-1), ShoreX(1), deepest);
}

double LavaPool::ShoreX(int side) const {
  constexpr double step = 0.2, farthest = 60;
  double distance = width / 2;
  const double middle = Object().Position().x, end = distance + farthest;
  while (distance < end && IsGroundMissingAt(middle + side * (distance + step))) distance += step;
  return middle + side * distance;
}

bool LavaPool::IsGroundMissingAt(double x) const {
  constexpr double shallow = 0.1, step = 0.4;
  const double surface = Object().Position().y;
  for (double down = shallow; down < depth; down += step)
    if (!Physics::FirstAtPoint({x, surface - down}, {.layers = Layer::allGround, .triggers = false}))
      return true;
  return false;
}

// The area may reach into the banks, because the ground is drawn in front of the lava.
void LavaPool::Fill(double left, double right, double down) {
  constexpr double highestWave = 0.3, behindBank = 0.3;
  constexpr double inBank = 1, sinks = 1.5;  // `sinks`: how far things sink before they are removed
  const Vec2 at = Object().Position();
  const double middle = (left + right) / 2 - at.x;
  area = {{left - behindBank, at.y - down}, {right + behindBank, at.y + highestWave}};
  auto& surface = *GetInChildren<WaveRenderer>();
  surface.Object().SetLocalPosition({middle, 0});
  surface.width = area.Size().x;
  surface.depth = down - depth;
  auto& hole = *Get<BoxCollider>();
  hole.SetSize({right - left + 2 * inBank, depth - sinks});
  hole.SetOffset({middle, -(depth + sinks) / 2});
}

}  // namespace quill
