#include "game/play/hits/destruction_radius.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "game/play/hits/alert.h"
#include "game/play/structures/building_material.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/stone_barricade.h"

namespace quill {

COMPONENT(DestructionRadius);
COMPONENT(CompleteDestructionRadius);

namespace {

constexpr double timeAlive = 0.1;  // seconds, when it touches nothing
constexpr double fatal = 1000;     // to what has no pieces to lose

// A blast tears splinters out of whatever it bites.
void TearOut(const Collider& piece, Vec2 center) {
  constexpr int splinters = 7;
  BuildingMaterial::Of(piece.Object()).Burst(piece.ClosestPoint(center), splinters);
}

// What is left of a cut structure hangs together as a group, and a blast takes that apart.
bool TakeGroupApart(SceneObject& piece) {
  SceneObject& group = piece.Root();
  if (group.name != "Parent") return false;
  if (auto* barricade = group.Get<Barricade>()) barricade->FallApart();
  return true;
}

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
  TearOut(other, Object().Position());
  SceneObject& object = other.Object();
  if (auto* explodable = object.Get<Explodable>())
    explodable->ExplodeAtPosition(HoleCenter(other), HoleRadius(), true, scorchType);
  else if (!TakeGroupApart(object))
    if (auto* barricade = object.Get<Barricade>()) Wear(*barricade, fatal, object.Position(), Radius());
}

void DestructionRadius::StoneCollision(Collider& other) {
  AlertEnemies();
  TearOut(other, Object().Position());
  SceneObject& object = other.Object();
  auto* barricade = object.Get<StoneBarricade>();
  if (barricade && object.Get<Explodable>()) {
    const bool isNear = Distance(Object().Position(), object.Position()) < Radius();
    const double share = isNear || destructionType == DestructionType::ConeShaped ? 0.5 : 0.25;
    Wear(*barricade, StoneBarricade::lifePoints * share + 10, HoleCenter(other), HoleRadius());
  } else if (!TakeGroupApart(object) && barricade) {
    Wear(*barricade, fatal, object.Position(), Radius());
  }
}

void DestructionRadius::Wear(Barricade& barricade, double damage, Vec2 holeCenter, double holeRadius) {
  barricade.AddDamage(damage);
  barricade.CheckDamage(holeCenter, holeRadius);
  barricade.CheckKinematic();
}

void CompleteDestructionRadius::Shatter(Collider& other) {
  AlertEnemies();
  SceneObject& object = other.Object();
  if (auto* explodable = object.Get<Explodable>())
    explodable->Explode(true, scorchType, false, false);
  else
    TakeGroupApart(object);
}

}  // namespace quill
