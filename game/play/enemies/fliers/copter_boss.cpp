#include "game/play/enemies/fliers/copter_boss.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "engine/tween/tween.h"
#include "game/play/enemies/fly_apart.h"
#include "game/play/enemies/kick_back.h"
#include "game/play/enemies/weak_spot.h"
#include "game/ui/sound/hum.h"

namespace quill {

COMPONENT(CopterBoss);

namespace {

constexpr double gunInside = 0.74, gunOutside = -1.65;  // x positions on its rail
constexpr int hatchLayer = 1;

}  // namespace

void CopterBoss::Describe(Type<CopterBoss>& type) {
  type.InheritFrom<EnemyController>();
  type.AddFields<&CopterBoss::damagePerEngineHit, &CopterBoss::beforeOpen, &CopterBoss::beforeGunShow,
                 &CopterBoss::afterGunShow, &CopterBoss::beforeGunHide, &CopterBoss::beforeClose,
                 &CopterBoss::beforeFlyAway, &CopterBoss::cruise, &CopterBoss::launch>();
  type.AddChildReferences<&CopterBoss::figure, &CopterBoss::gun, &CopterBoss::muzzle, &CopterBoss::mouth,
                          &CopterBoss::shootFX, &CopterBoss::exhaustSmoke, &CopterBoss::damageEffects>();
  type.AddChildReference<&CopterBoss::engine>("engine");
}

void CopterBoss::Init() {
  EnemyController::Init();
  cruise.SetFlyArea(*Object().Find("FlyArea")->Get<PolygonCollider>());
}

void CopterBoss::OnAlert() {
  launch.shotCount = 1;
  Get<Hum>()->SetEnabled(true);
  exhaustSmoke->Play();
  if (!attack.Running()) FlyToNextPlace();
}

void CopterBoss::FlyToNextPlace() {
  if (isWinning) return;
  cruise.FlyToNextPlace(Object(), [this] {
    if (!isWinning) attack = StartWhileAlive(Attack());
  });
}

// --- Attack

Routine CopterBoss::Attack() {
  constexpr double tremble = 0.2;
  Tween::ShakePosition(*figure, beforeOpen + beforeGunShow, {.strength = {tremble, tremble}});
  co_await Seconds(beforeOpen);
  anim->SetTrigger("open");
  PlaySound("Door_Opened"_sound);
  co_await Seconds(beforeGunShow);
  SlideGunTo(gunOutside);
  co_await Seconds(afterGunShow);
  if (!isWinning) Shoot();
  co_await Seconds(beforeGunHide);
  co_await EndAttack(beforeClose);
}

Routine CopterBoss::EndAttack(double beforeClosing) {
  SlideGunTo(gunInside);
  co_await Seconds(beforeClosing);
  if (IsHatchOpen()) {
    anim->SetTrigger("close");
    PlaySound("Door_Closed"_sound);
  }
  co_await Seconds(beforeFlyAway);
  FlyToNextPlace();
}

void CopterBoss::SlideGunTo(double x) {
  Tween::KillAll(*gun);
  Tween::MoveLocalX(*gun, x, 1);
}

void CopterBoss::Shoot() {
  launch.ShootAlong(muzzle->Forward() * -1, muzzle->Position(), playerDamageMain, *this);
  KickBack(*figure, 2, 0.2, 0.8);
  shootFX->Play();
  PlaySound("Cannon_Bazooka_Shot"_sound);
}

bool CopterBoss::IsHatchOpen() const {
  return anim->IsInState("Opening", hatchLayer) || anim->IsInState("Open", hatchLayer);
}

// --- Wounds

int CopterBoss::DamageFrom(const DamageArgs& hit) const {
  if (hit.Type == KillerType::Nuke || hit.AlwaysHitsWeakSpot()) return hit.BossDamage;
  if (ReachesSpot(*engine, hit)) return damagePerEngineHit * hit.BossDamage;
  const bool getsIn = IsHatchOpen() || hit.Type == KillerType::Grenade;
  return getsIn && ReachesSpot(*mouth, hit) ? hit.BossDamage : 0;
}

HitResult CopterBoss::DamageEnemy(const DamageArgs& hit) {
  DamageArgs felt = hit;
  felt.BossDamage = DamageFrom(hit);
  return felt.BossDamage > 0 ? EnemyController::DamageEnemy(felt) : HitResult::Stopped;
}

void CopterBoss::Hurt(const DamageArgs&) {
  PlaySound("Machine_Damaged"_sound);
  for (const Ref<ParticleSystem>& each : damageEffects) each->Play();
  if (!attack.Running()) return;
  attack.Stop();
  attack = StartWhileAlive(EndAttack(0));
}

void CopterBoss::PlayDeath(const DamageArgs&) {
  anim->SetEnabled(false);
  exhaustSmoke->Stop();
  PlaySound("Helicopter_Death"_sound);
  PlaySound("Tank_Destroyed"_sound);
  FlyApart(Object());
  Perish();
}

}  // namespace quill
