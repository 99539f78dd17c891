#include "game/play/hits/killer_radius.h"

#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "game/play/devices/traps/explosive_barrel.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/hits/alert.h"
#include "game/play/player/player_dynamic_holder.h"

namespace quill {

COMPONENT(KillerRadius);

namespace {

constexpr double timeAlive = 0.1;  // seconds

}  // namespace

KillerRadius& KillerRadius::NewKillerRadius(KillerType type, int bossDamage) {
  auto& killer = SceneObject::Create("Killer").Add<KillerRadius>();
  killer.type = type;
  killer.bossDamage = bossDamage;
  return killer;
}

void KillerRadius::Setup(double radius, KillerType newType, int newPlayerDamage, int newBossDamage) {
  Get<CircleCollider>()->SetRadius(radius);
  type = newType;
  playerDamage = newPlayerDamage;
  bossDamage = newBossDamage;
}

void KillerRadius::OnEnable() { Object().Destroy(timeAlive); }

void KillerRadius::OnTrigger(const Trigger& trigger) {
  if (!trigger.other) return;
  const SceneObject& other = *trigger.other;
  const Vec2 center = Object().Position();
  if (other.tag == "Player1") {
    if (type != KillerType::NoPlayerDmg) HitPlayer();
  } else if (other.tag == "Barrel") {
    if (auto* barrel = other.Get<ExplosiveBarrel>()) barrel->Explode();
  } else {
    HitEnemy(other, other.tag == "Enemy" ? other.Position() : center, center);
  }
}

void KillerRadius::HitEnemy(const SceneObject& part, Vec2 bloodPosition, Vec2 from) {
  auto* enemy = part.GetInParents<EnemyController>();
  if (!enemy || enemy->isDead) return;
  AlertEnemies();
  enemy->DamageEnemy(bloodPosition, from, this);
}

void KillerRadius::HitPlayer() {
  if (damagedPlayer) return;
  damagedPlayer = true;
  PlayerController* player = PlayerDynamicHolder::Player();
  if (player && !player->isDead) player->ReceiveDamage(playerDamage, Object().Position());
}

}  // namespace quill
