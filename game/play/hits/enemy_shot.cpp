#include "game/play/hits/enemy_shot.h"

#include <cmath>

#include "engine/assets/assets.h"
#include "engine/object/component.h"
#include "engine/object/world.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/hits/explosion.h"
#include "game/play/hits/shelter.h"
#include "game/play/level/enemy.h"

namespace quill {

namespace {

// Lets the shot pass other enemies and balloons near the muzzle. Otherwise the enemies would kill each other
// as soon as they shoot back.
void IgnoreFriends(const SceneObject& shot, Vec2 muzzle) {
  constexpr double ahead = 30;
  for (const Enemy* each : World::FindAll<Enemy>())
    if (each->IgnoresFriendlyFire() || Distance(each->Middle(), muzzle) < ahead)
      EnemyShot::IgnoreCollisions(shot, each->Object());
  Collider* balloons[20];
  for (const Collider* each :
       Physics::InCircle(muzzle, ahead, balloons, {.layers = Layers::Mask(Layer::flyingEnemy)}))
    EnemyShot::IgnoreCollisions(shot, each->Object());
}

// Lets the shot pass enemies and explosives next to the muzzle. Cannonballs and explosive shots also pass the
// structure around the muzzle.
void IgnoreSurroundings(const SceneObject& shot, Vec2 muzzle) {
  constexpr double beside = 10;
  const bool passesBeams = shot.tag == Tags::cannonBall || shot.GetInParents<Explosion>();
  Collider* found[100];
  for (const Collider* each : Physics::InCircle(muzzle, beside, found)) {
    const SceneObject& other = each->Object();
    const bool stops =
        other.tag == Tags::Player1 || other.tag == Tags::Ground || other.GetInParents<Shelter>();
    const bool isTheirs = other.tag == Tags::Enemy || other.GetInParents<Explosion>();
    if (isTheirs || (passesBeams && !stops)) EnemyShot::IgnoreCollisions(shot, other);
  }
}

}  // namespace

bool EnemyShot::HasLeftLevel(Vec2 at) const {
  constexpr double lowest = -50, reach = 100;
  return at.y < lowest || std::abs(at.x - muzzle.x) > reach;
}

bool EnemyShot::IsPartOfShooter(const SceneObject& other) const {
  return owner && other.IsSelfOrDescendantOf(owner->Object());
}

void EnemyShot::IgnoreCollisions(const SceneObject& shot, const SceneObject& whom) {
  // Includes inactive colliders: the shooter may be about to appear.
  const auto obstacles = whom.GetAllInChildren<Collider>(true);
  for (Collider* mine : shot.GetAllInChildren<Collider>())
    for (Collider* each : obstacles) mine->Ignore(*each);
}

SceneObject* EnemyShot::Shoot(const TemplateName& shot, Vec2 from, Vec2 velocity, int damage,
                              Component& owner, double angle) {
  SceneObject* object = Assets::Instantiate(shot, {.position = from, .angle = angle});
  auto* made = object ? object->Get<EnemyShot>() : nullptr;
  if (!made) return nullptr;
  made->damage = damage;
  made->owner = &owner;
  made->muzzle = from;
  object->SetActive(true);
  IgnoreCollisions(*object, owner.Object());
  IgnoreSurroundings(*object, from);
  if (owner.GetInParents<Enemy>()) IgnoreFriends(*object, from);
  Shelter::LetShotLeave(*object, from);
  made->Launch(velocity);
  return object;
}

}  // namespace quill
