#include "game/play/shots/enemy/enemy_fireball.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "game/base/tags.h"
#include "game/play/hits/damage_args.h"
#include "game/play/level/postman.h"
#include "game/play/shots/projectile.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(EnemyFireball);

namespace {

constexpr double sawPush = 2;  // speed that a saw blade gains per unit of distance to the fireball's center

}  // namespace

void EnemyFireball::Describe(Type<EnemyFireball>& type) {
  type.AddFields<&EnemyFireball::explosion, &EnemyFireball::sound, &EnemyFireball::isRotatingType>();
}

void EnemyFireball::Launch(Vec2 velocity) {
  Object().SetAngle(velocity.Angle());
  Get<Body>()->SetVelocity(velocity);
}

void EnemyFireball::OnPhysicsStep() {
  if (isRotatingType) Object().SetAngle(Get<Body>()->Velocity().Angle());
}

void EnemyFireball::OnFrame() {
  if (HasLeftLevel(Object().Position())) Object().Destroy();
}

void EnemyFireball::OnTrigger(const Trigger& trigger) {
  if (hasBurst || !trigger.other || IsPartOfShooter(*trigger.other)) return;
  SceneObject& other = *trigger.other;
  Hurt(other);
  if (!other.Parent() || other.tag == Tags::Fan || other.tag == Tags::Cable) return;
  hasBurst = true;
  SoundManager::PlayOnceAt(Object().Position(), sound);
  GetEffects(other);
  Object().Destroy();
}

// Shoots down ordinary shots of the player, but not those of skills, which have other tags.
void EnemyFireball::Hurt(SceneObject& other) {
  const Vec2 at = Object().Position();
  auto* shot = other.GetInParents<Projectile>();
  if (other.tag == Tags::Player1) {
    if (Postman* player = Postman::Living()) player->ReceiveDamage(damage, at, owner.Get());
  } else if (shot && shot->Object().tag == Tags::Rocket) {
    shot->ShootDown();
  } else if (auto* saw = other.tag == Tags::Rocket ? other.GetInParents<Body>() : nullptr) {
    saw->SetVelocity(saw->Velocity() + (other.Position() - at) * sawPush);
  } else {
    Strike(other, {.Point = other.Position(), .From = at});
  }
}

void EnemyFireball::GetEffects(SceneObject&) {
  SceneObject* burst = Assets::Instantiate(explosion, {.position = Object().Position()});
  if (!burst) return;
  burst->SetLocalScale(Object().LocalScale());
  burst->SetActive(true);
}

void EnemyFireball::Explode() {
  if (std::exchange(hasBurst, true)) return;
  GetEffects(Object());
  Object().Destroy();
}

}  // namespace quill
