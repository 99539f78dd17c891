#include "game/play/shots/enemy/enemy_cannon_ball_controller.h"

#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/base/layer.h"
#include "game/base/tags.h"
#include "game/play/effects/particle_emitter.h"
#include "game/play/hits/damage_args.h"
#include "game/play/level/postman.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(EnemyCannonBallController);

void EnemyCannonBallController::Describe(Type<EnemyCannonBallController>& type) {
  type.AddFields<&EnemyCannonBallController::damageSpeed>();
}

void EnemyCannonBallController::Launch(Vec2 velocity) { Get<Body>()->SetVelocity(velocity); }

bool EnemyCannonBallController::IsFast() const { return Get<Body>()->Speed() > damageSpeed; }

// Before its first impact, even a slow ball hurts the postman: it may have been fired from close by.
bool EnemyCannonBallController::MayHurtPlayer() const { return canDealDamage && (IsFast() || !hasCollided); }

void EnemyCannonBallController::OnFrame() {
  if (HasLeftLevel(Object().Position())) return Object().Destroy();
  Object().SetLayer(MayHurtPlayer() ? Layer::enemyProjectile : Layer::penetratingProjectile);
}

// Contacts do damage too: a fast ball may bounce off before its trigger collider touches the target.
void EnemyCannonBallController::OnContact(const Contact& contact) {
  if (!contact.other) return;
  SceneObject& other = *contact.other;
  if (other.tag == Tags::Player1) return DamagePlayer();
  if (contact.otherCollider && contact.speed > damageSpeed) StrikeOtherEnemy(contact.otherCollider->Object());
  if (std::exchange(hasCollided, true)) return;
  RemoveOldestBalls();
  if (other.tag == Tags::Ground && !contact.points.empty()) {
    SoundManager::PlayOnce("Ground_Impact"_sound);
    ParticleEmitter::GetGroundParticle(other, contact.points[0], 0);
  } else {
    SoundManager::PlayOnceAt(Object().Position(), "Cannon_Ball_Hit"_sound);
  }
}

// Limits the number of spent balls in long fights.
void EnemyCannonBallController::RemoveOldestBalls() {
  constexpr std::size_t most = 20;
  std::vector<EnemyCannonBallController*> spent = World::FindAll<EnemyCannonBallController>();
  std::erase_if(spent, [](const auto* each) { return !each->hasCollided; });
  for (std::size_t i = 0; i + most < spent.size(); ++i) spent[i]->Object().Destroy();
}

void EnemyCannonBallController::OnTrigger(const Trigger& trigger) {
  if (!trigger.other) return;
  if (trigger.other->tag == Tags::Player1 && MayHurtPlayer())
    DamagePlayer();
  else if (IsFast())
    StrikeOtherEnemy(*trigger.other);
}

void EnemyCannonBallController::StrikeOtherEnemy(const SceneObject& other) const {
  if (other.tag == Tags::Enemy && !IsPartOfShooter(other))
    Strike(other, {.Type = KillerType::CannonBall, .Point = other.Position(), .From = Object().Position()});
}

void EnemyCannonBallController::DamagePlayer() {
  Postman* player = Postman::Living();
  if (!player || !std::exchange(canDealDamage, false)) return;
  player->ReceiveDamage(damage, Object().Position(), owner.Get());
  SoundManager::PlayOnce("Cannon_Enemy_Hit"_sound);
}

}  // namespace quill
