#include "game/play/course/loose_rock.h"

#include <algorithm>

#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/joint.h"
#include "engine/physics/queries.h"
#include "engine/render/mesh_renderer.h"
#include "engine/terrain/ground.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/course/scenery.h"

namespace quill {

COMPONENT(LooseRock);

namespace {

bool IsOnFloor(const SceneObject& rock) {
  constexpr double floor = -29.2, stray = 0.1;  // the floor's y in every level, and the tolerance
  return rock.Get<MeshRenderer>()->Bounds().min.y < floor + stray;
}

}  // namespace

void LooseRock::OnStart() {
  const std::vector<Ground*> grounds = World::FindAll<Ground>();
  if (grounds.empty() || IsOnFloor(Object()) || !IsSupported()) return;
  for (const Ground* each : grounds)
    if (auto* earth = each->Get<DestructibleSprite>()) earth->changed.Add(this, &LooseRock::FallSoonIfLoose);
}

void LooseRock::FallSoonIfLoose() {
  constexpr double delay = 0.1;
  if (!hasFallen && IsActiveAndEnabled() && !IsInvokePending(&LooseRock::FallIfLoose))
    Invoke(&LooseRock::FallIfLoose, delay);
}

void LooseRock::FallIfLoose() {
  if (!hasFallen && IsActiveAndEnabled() && !IsSupported()) Fall();
}

// True if the rock touches ground, the floor, or other rock that is held itself.
bool LooseRock::IsSupported() const {
  std::vector<const Collider*> known{Get<Collider>()};
  Collider* near[20];
  for (std::size_t i = 0; i < known.size(); ++i) {
    if (!known[i]->Get<LooseRock>() || IsOnFloor(known[i]->Object())) return true;
    for (const Collider* each :
         Physics::Overlapping(*known[i], near, {.layers = Layer::allGround, .triggers = false}))
      if (!std::ranges::count(known, each)) known.push_back(each);
  }
  return false;
}

void LooseRock::Fall() {
  constexpr double massOfAUnit = 2.5, gravity = 3.6, below = 0.2;
  hasFallen = true;
  SceneObject& rock = Object();
  const Collider& shape = *Get<Collider>();
  Body& body = *Get<Body>();
  for (Joint* each : World::FindAll<Joint>())
    if (!each->ConnectedBody() && shape.Contains(each->Object().ToWorld(each->Anchor())))
      each->SetConnectedBody(&body);
  for (const Scenery* each : World::FindAll<Scenery>())
    if (shape.Contains(each->Object().Position() - Vec2{0, below})) each->Object().SetParent(&rock);
  rock.SetLayer(Layer::Default);
  rock.tag = Tags::Stone;
  const Vec2 size = shape.Bounds().Size();
  body.SetMass(massOfAUnit * size.x * size.y);
  body.SetGravityScale(gravity);
  body.SetKind(BodyType::Dynamic);
}

}  // namespace quill
