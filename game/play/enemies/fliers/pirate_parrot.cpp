#include "game/play/enemies/fliers/pirate_parrot.h"

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/play/enemies/launch_force.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/shots/enemy/parrot_bomb.h"

namespace quill {

COMPONENT(PirateParrot);

void PirateParrot::Describe(Type<PirateParrot>& type) {
  type.Inherit<WingedEnemy>();
  type.Fields<&PirateParrot::eyeType, &PirateParrot::attackAfterSeconds,
              &PirateParrot::kamikazeFlyDuration>();
}

void PirateParrot::Init() {
  WingedEnemy::Init();
  bomb = GetInChildren<ParrotBomb>();
  if (eyeType == EyeType::ParrotIdle) {
    anim->SetTrigger("NoBomb");
    bomb->Object().Destroy();
  } else {
    bomb->playerDamage = playerDamageMain;
    bomb->attacker = this;
    EnemyShot::Pass(bomb->Object(), Object());
  }
}

void PirateParrot::OnAlert() {
  diveFrom = Time::Now() + attackAfterSeconds;
  WingedEnemy::OnAlert();
}

void PirateParrot::Arrive() {
  if (isWinning) return;
  if (eyeType == EyeType::ParrotKamikadze && Time::Now() >= diveFrom)
    ShootKamikadze();
  else
    FlyToNextArea();
}

// It draws back first.
void PirateParrot::ShootKamikadze() {
  anim->SetTrigger("Attack");
  if (bomb) {
    bomb->Activate();
    bomb->projectileDisabled.Add(this, &PirateParrot::Burst);
  }
  const Vec2 at = Object().Position();
  Tween::Move(Object(), at + LaunchForce::WayToPlayer(at), kamikazeFlyDuration)
      .With(Ease::InBack)
      .Then([this] { bomb ? bomb->Explode(nullptr) : Burst(); });
}

// Once the last enemy is dead, nothing hurts the postman any more: so it outlives its bomb by a moment.
void PirateParrot::Burst() {
  constexpr double bang = 0.1;  // seconds
  bomb = nullptr;
  isBursting = true;
  Invoke(&PirateParrot::DieAtLast, bang);
}

HitAnswer PirateParrot::DamageEnemy(const DamageArgs& hit) {
  return isBursting ? HitAnswer::FliesOn : WingedEnemy::DamageEnemy(hit);
}

void PirateParrot::DieOf(const DamageArgs& hit) {
  if (bomb) bomb->Drop();
  if (hit.Bones == SkeletonType::None) return WingedEnemy::DieOf(hit);
  constexpr double flashes = 1;  // seconds
  ShowBones(hit.Bones);
  Invoke(&PirateParrot::DieAtLast, flashes);
}

}  // namespace quill
