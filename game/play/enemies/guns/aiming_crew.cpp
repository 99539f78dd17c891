#include "game/play/enemies/guns/aiming_crew.h"

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/play/enemies/guns/enemy_gun.h"
#include "game/play/hits/enemy_shot.h"
#include "game/ui/sound/hum.h"

namespace quill {

void AimingCrew::Describe(Type<AimingCrew>& type) {
  type.InheritFrom<GunCrew>();
  type.AddFields<&AimingCrew::marksman, &AimingCrew::ballPrefab>();
  type.AddPoses({"idleSleeping", "alertFromSleep"});
  type.AddOptionalPoses({"startingIdle"});  // the first pose of some crews
  type.AddClipMethod("Aim", &AimingCrew::ReachGun);
  type.AddClipMethods<&AimingCrew::SwitchIdleAnim>();
}

void AimingCrew::SwitchIdleAnim() {
  constexpr const char* idles[] = {"idleLooking", "idleStretching", "idleFlailing", "idleYawing",
                                   "idleStanding"};
  if (!isAlerted) SetPose(idles[Random::Range(0, 5)]);
}

void AimingCrew::EnemyUpdate() {
  GunCrew::EnemyUpdate();
  if (!isDead && gun) anim->SetFloat("Aim", gun->anim->GetFloat("Aim"));
}

Marksman::Weapon AimingCrew::Barrel() const { return {*gun->anim, gun->Muzzle(), ballPrefab}; }

Routine AimingCrew::TurnBarrel(double pace) {
  creaking->SetEnabled(true);
  co_await marksman.TakeAim(Barrel(), DecideWhetherShotMisses(), pace);
  creaking->SetEnabled(false);
}

void AimingCrew::Fire() {
  gun->anim->SetBool("Shoot", false);
  gun->Flash();
  const SceneObject& muzzle = gun->Muzzle();
  const Vec2 velocity = muzzle.Forward() * marksman.Speed(Barrel());
  if (SceneObject* ball = EnemyShot::Shoot(ballPrefab, muzzle.Position(), velocity, playerDamageMain, *this))
    EnemyShot::IgnoreCollisions(*ball, gun->Object());
  PlaySound("Cannon_Bazooka_Shot"_sound);
}

void AimingCrew::DrawDebug(Pencil& pencil) const {
  if (gun) marksman.DrawDebug(pencil, Barrel());
}

void AimingCrew::Interrupt() {
  GunCrew::Interrupt();
  if (gun) gun->anim->SetBool("Shoot", false);
}

}  // namespace quill
