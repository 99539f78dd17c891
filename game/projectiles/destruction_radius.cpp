#include "game/projectiles/destruction_radius.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/level_objects/explodable.h"
#include "game/projectiles/alert.h"

namespace quill {

COMPONENT(DestructionRadius);
COMPONENT(CompleteDestructionRadius);

namespace {

constexpr double timeAlive = 0.1;  // seconds, when it touches nothing

}  // namespace

void DestructionRadius::Setup(double radius, ScorchType scorch, DestructionType type) {
  Object().SetLocalScale({radius, radius});
  scorchType = scorch;
  destructionType = type;
}

void DestructionRadius::OnEnable() { Object().Destroy(timeAlive); }

void DestructionRadius::OnTrigger(const Trigger& trigger) {
  if (!trigger.other || !trigger.otherCollider) return;
  if (trigger.other->tag == "Wood" && destructionType != DestructionType::StoneOnly)
    WoodCollision(*trigger.otherCollider);
  else if (trigger.other->tag == "Stone")
    StoneCollision(*trigger.otherCollider);
  Object().Destroy();
}

Vec2 DestructionRadius::HoleCenter(const Collider& other) const {
  const Vec2 center = Object().Position();
  if (destructionType != DestructionType::ConeShaped) return center;
  const Rect box = other.Bounds();
  return {std::clamp(center.x, box.min.x, box.max.x), std::clamp(center.y, box.min.y, box.max.y)};
}

double DestructionRadius::HoleRadius() const {
  constexpr double nibble = 0.2;
  return destructionType == DestructionType::ConeShaped ? nibble : Radius();
}

void DestructionRadius::WoodCollision(Collider& other) {
  AlertEnemies();
  SceneObject& object = other.Object();
  if (auto* explodable = object.Get<Explodable>())
    explodable->ExplodeAtPosition(HoleCenter(other), HoleRadius(), true, scorchType);
  else if (object.Root().name == "Parent")
    DestroyParent(object.Root());
}

void DestructionRadius::StoneCollision(Collider& other) {
  AlertEnemies();
  SceneObject& object = other.Object();
  if (auto* explodable = object.Get<Explodable>())
    explodable->ExplodeAtPosition(HoleCenter(other), HoleRadius(), true, scorchType);
  else if (object.Root().name == "Parent")
    DestroyParent(object.Root());
}

void DestructionRadius::DestroyParent(SceneObject& group) {
  if (std::ranges::find(parents, &group) != parents.end()) return;
  parents.push_back(&group);
  const double mass = group.tag == "Stone" ? 5 : 4;
  for (SceneObject* piece : std::vector<SceneObject*>(group.Children())) {
    piece->SetParent(nullptr);
    if (!piece->Get<Body>()) {
      auto& body = piece->Add<Body>();
      body.SetMass(mass);
      body.SetDrag(0.1);
      body.SetAngularDrag(0.1);
      body.SetGravityScale(3.6);
    }
    Explodable::DissolveParticle(piece, 2, 5);
  }
}

void CompleteDestructionRadius::Shatter(Collider& other) {
  AlertEnemies();
  SceneObject& object = other.Object();
  if (auto* explodable = object.Get<Explodable>())
    explodable->Explode(true, scorchType, false, false);
  else if (object.Root().name == "Parent")
    DestroyParent(object.Root());
}

}  // namespace quill
