#include "game/play/enemies/soldiers/gunner.h"

#include <algorithm>
#include <cmath>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/object/fields.h"
#include "engine/render/particle_system.h"
#include "engine/time/clock.h"
#include "game/play/hits/alert.h"
#include "game/play/hits/frozen.h"
#include "game/play/structures/wreck.h"

namespace quill {

COMPONENT(Gunner);
COMPONENT(GunnersBoard);

namespace {

constexpr double speedOfAiming = 0.4, aimTolerance = 2;  // of the whole range in a second; degrees
constexpr double longestAim = 4;                         // seconds; then he shoots as he stands
constexpr double shieldBurnTime = 2.5;
constexpr int droppedGun = 25;
constexpr double dropTime = 8;

}  // namespace

void Gunner::Describe(Type<Gunner>& type) {
  type.Inherit<Soldier>();
  type.Fields<&Gunner::launch, &Gunner::timeBeforeAim, &Gunner::timeBeforeShoot>();
  type.Poses({"aim", "shoot", "goSquat", "squatIdle", "getUp", "idleSleeping", "alertFromSleep"});
  type.ClipMethods<&Gunner::CheckShield, &Gunner::Reload, &Gunner::ResetShoot>();
}

void Gunner::Init() {
  Soldier::Init();
  shield = figure->Object().Find("Shield");
  if (shield && !shield->ActiveSelf()) shield = nullptr;
  if (shield)
    for (SceneObject* board : shield->Children()) board->Add<GunnersBoard>();
  muzzle = figure->Part("bow")->Find("Muzzle");
}

// --- Fighting

Routine Gunner::Attack() {
  launch.shotCount = 1;
  ResetShoot();
  for (;;) {
    co_await Seconds(timeBeforeAim);
    SetPose("aim");
    co_await TakeAim();
    SetPose("shoot");
    co_await Seconds(timeBeforeShoot);
    Shoot();
    co_await Until([this] { return !InPose("shoot"); });
  }
}

// Raises or lowers the gun until it points above the player.
Routine Gunner::TakeAim() {
  const Vec2 above{0, launch.FreeArc(muzzle->Position())};
  for (double left = longestAim; left > 0; left -= Time::Delta()) {
    const Vec2 way = launch.WayToPlayer(muzzle->Position()) + above;
    const double tooHigh = SignedAngle(way.Angle() - (-muzzle->Forward()).Angle()) * (way.x < 0 ? 1 : -1);
    if (std::abs(tooHigh) < aimTolerance) co_return;
    const double step = std::copysign(speedOfAiming * Time::Delta(), tooHigh);
    anim->SetFloat("Aim", std::clamp(anim->GetFloat("Aim") + step, 0.0, 1.0));
    co_await NextFrame();
  }
}

void Gunner::Shoot() {
  launch.Shoot(muzzle->Position(), playerDamageMain, *this);
  anim->SetTrigger("shoot");
  ParticleSystem::PlayAll(*muzzle);
  PlaySound("Musket_Fire"_sound);
}

void Gunner::Reload() { anim->SetTrigger("reload"); }

void Gunner::ResetShoot() {
  anim->SetFloat("Aim", 0.5);
  SetPose(isSquatted ? "squatIdle" : "idle");
}

// --- His shield

void Gunner::CheckShield() {
  if (isDead || IsOffBalance() || InPose("aim")) return;
  const bool mayHide = shield != nullptr;
  if (isSquatted == mayHide)
    SetPose(isSquatted ? "squatIdle" : "idle");
  else
    SetPose(mayHide ? "goSquat" : "getUp");
  isSquatted = mayHide;
}

// They bear a whole volley, if it comes at once.
HitAnswer Gunner::DamageEnemy(const DamageArgs& hit) {
  constexpr double blastTime = 0.3, volleyTime = 0.1;
  const bool isFlesh = hit.Bones == SkeletonType::None;
  if (isFlesh && Time::Now() < borneUntil) return HitAnswer::Stopped;
  const bool isHeld = shield && isFlesh && hit.BossDamage < 2;
  DamageShield();
  if (!isHeld) return Soldier::DamageEnemy(hit);
  borneUntil = Time::Now() + volleyTime;
  braced = Frozen::Freeze(*Get<Body>());
  Invoke(&Gunner::StandFree, blastTime);
  return HitAnswer::Stopped;
}

void Gunner::DamageShield() {
  if (!shield) return;
  for (SceneObject* board : std::vector<SceneObject*>(shield->Children())) Wreck{}.Release(*board);
  PlaySound("Wood_Destruction"_sound);
  shield->Destroy();
  shield = nullptr;
}

// They burn first; then he may catch fire himself.
void Gunner::OnChildParticleHit(SceneObject& flames) {
  if (!shield) return Soldier::OnChildParticleHit(flames);
  if (isDead || isOnFire) return;
  AlertEnemies(Object().Position());
  Start(GetBurningParticles({shield}, shield));
  Invoke(&Gunner::DamageShield, shieldBurnTime);
}

void GunnersBoard::OnParticleHit(SceneObject& flames) {
  if (auto* gunner = GetInParents<Gunner>()) gunner->OnChildParticleHit(flames);
}

// --- His fall

void Gunner::LooseFooting() {
  Soldier::LooseFooting();
  DropWeapons();
}

void Gunner::Jump() {
  Soldier::Jump();
  DropWeapons();
}

void Gunner::DropWeapons() {
  DamageShield();
  SceneObject* gun = figure->Part("bow");
  if (gun && gun->IsBelow(Object())) Drop(*gun, 3, droppedGun, dropTime);
}

}  // namespace quill
