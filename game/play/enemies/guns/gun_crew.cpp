#include "game/play/enemies/guns/gun_crew.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/base/layer.h"
#include "game/play/enemies/guns/enemy_gun.h"
#include "game/play/hits/enemy_shot.h"
#include "game/ui/sound/hum.h"

namespace quill {

namespace {

constexpr double armsLength = 4;  // between them, or he has lost it

}  // namespace

void GunCrew::Describe(Type<GunCrew>& type) {
  type.Inherit<Troop>();
  type.Field("marksman", &GunCrew::marksman);
  type.Field("ballPrefab", &GunCrew::ballPrefab);
  type.Poses({"startAim", "aim", "shoot", "idleSleeping", "alertFromSleep"});
  type.ClipMethod("Aim", &GunCrew::ReachGun);
  type.ClipMethod("SwitchIdleAnim", &GunCrew::SwitchIdleAnim);
}

void GunCrew::Init() {
  Troop::Init();
  gun = GetInChildren<EnemyGun>();
  gun->Object().SetParent(Object().Parent());
  gun->broken.Add(this, &GunCrew::LoseGun);
  creaking = &gun->Object().Add<Hum>();
  creaking->sound = AudioType::Cannon_Rotate;
  creaking->SetEnabled(false);
}

void GunCrew::SwitchIdleAnim() {
  constexpr const char* idles[] = {"idleLooking", "idleStretching", "idleFlailing", "idleYawing",
                                   "idleStanding"};
  if (!isAlerted) SetPose(idles[Random::Range(0, 5)]);
}

void GunCrew::EnemyUpdate() {
  Troop::EnemyUpdate();
  if (isDead || !gun) return;
  anim->SetFloat("Aim", gun->anim->GetFloat("Aim"));
  if (Distance(gun->Object().Position(), figure->Object().Position()) > armsLength) Die({});
}

Routine GunCrew::TurnBarrel(double pace) {
  creaking->SetEnabled(true);
  co_await marksman.TakeAim(gun->anim, DoesNextShotMiss(), pace);
  creaking->SetEnabled(false);
}

void GunCrew::Fire() {
  gun->anim->SetBool("Shoot", false);
  gun->Flash();
  const Vec2 force = gun->Muzzle().Forward() * Marksman::BallSpeed(gun->Object().Position());
  if (SceneObject* ball =
          EnemyShot::Shoot(ballPrefab, gun->Muzzle().Position(), force, playerDamageMain, *this))
    EnemyShot::Pass(*ball, gun->Object());
  PlaySound(AudioType::Cannon_Bazooka_Shot);
}

void GunCrew::Interrupt() {
  Troop::Interrupt();
  if (!gun) return;
  gun->anim->SetBool("Shoot", false);
  creaking->SetEnabled(false);
}

void GunCrew::LoseGun() {
  if (!IsOffBalance()) Die({});
}

void GunCrew::Die(const DamageArgs& hit) {
  if (isDead) return;
  Troop::Die(hit);
  MoveToLayer(Layer::deadBody);
  if (gun) gun->Break();
}

}  // namespace quill
