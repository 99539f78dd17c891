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

constexpr double speedOfAiming = 0.4;  // change per second of the animator's "Aim" (0 to 1)
constexpr double aimTolerance = 2;     // degrees
constexpr double longestAim = 4;       // seconds after which the gunner shoots anyway
constexpr double shieldBurnTime = 2.5;
constexpr int droppedGun = 25;
constexpr double dropTime = 8;

}  // namespace

void Gunner::Describe(Type<Gunner>& type) {
  type.InheritFrom<Soldier>();
  type.AddFields<&Gunner::launch, &Gunner::timeBeforeAim, &Gunner::timeBeforeShoot>();
  type.AddPoses({"aim", "shoot", "goSquat", "squatIdle", "getUp", "idleSleeping", "alertFromSleep"});
  type.AddClipMethods<&Gunner::CheckShield, &Gunner::Reload, &Gunner::ResetShoot>();
}

void Gunner::Init() {
  Soldier::Init();
  shield = figure->Object().Find("Shield");
  if (shield && !shield->ActiveSelf()) shield = nullptr;
  if (shield)
    for (SceneObject* board : shield->Children()) board->Add<GunnersBoard>();
  muzzle = figure->Part("bow")->Find("Muzzle");
}

// --- Attack

Routine Gunner::Attack() {
  launch.shotCount = 1;
  anim->ResetTrigger("reload");  // stays set if the postman died right after a shot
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

// Raises or lowers the gun until it points above the postman.
Routine Gunner::TakeAim() {
  const Vec2 above{0, launch.AimHeightAbovePostman(muzzle->Position())};
  for (double left = longestAim; left > 0; left -= Time::Delta()) {
    const Vec2 direction = launch.OffsetToPlayer(muzzle->Position()) + above;
    const double tooHigh =
        SignedAngle(direction.Angle() - (-muzzle->Forward()).Angle()) * (direction.x < 0 ? 1 : -1);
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

// --- Shield

void Gunner::CheckShield() {
  if (isDead || IsOffBalance() || InPose("aim")) return;
  const bool mayHide = shield != nullptr;
  if (isSquatted == mayHide)
    SetPose(isSquatted ? "squatIdle" : "idle");
  else
    SetPose(mayHide ? "goSquat" : "getUp");
  isSquatted = mayHide;
}

// The shield also absorbs other shots of the same volley.
HitResult Gunner::DamageEnemy(const DamageArgs& hit) {
  constexpr double blastTime = 0.3, volleyTime = 0.1;
  const bool isLightning = hit.Bones != SkeletonType::None;
  if (!isLightning && Time::Now() < absorbsUntil) return HitResult::Stopped;
  const bool isAbsorbed = shield && !isLightning && hit.BossDamage < 2;
  DamageShield();
  if (!isAbsorbed) return Soldier::DamageEnemy(hit);
  absorbsUntil = Time::Now() + volleyTime;
  braced = Frozen::Freeze(*Get<Body>());
  Invoke(&Gunner::StopBracing, blastTime);
  return HitResult::Stopped;
}

void Gunner::DamageShield() {
  if (!shield) return;
  for (SceneObject* board : std::vector<SceneObject*>(shield->Children())) Wreck{}.Release(*board);
  PlaySound("Wood_Destruction"_sound);
  shield->Destroy();
  shield = nullptr;
}

// The shield burns first. Only then can the gunner catch fire.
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

// --- Falling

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
  if (gun && gun->IsSelfOrDescendantOf(Object())) Drop(*gun, 3, droppedGun, dropTime);
}

}  // namespace quill
