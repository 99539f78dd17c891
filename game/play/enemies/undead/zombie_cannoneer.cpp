#include "game/play/enemies/undead/zombie_cannoneer.h"

#include <cmath>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/particle_system.h"
#include "game/play/enemies/guns/enemy_gun.h"
#include "game/play/enemies/undead/torn_limbs.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/hits/enemy_shot.h"
#include "game/play/player/balance.h"
#include "game/ui/sound/hum.h"

namespace quill {

COMPONENT(ZombieCannoneer);

namespace {

constexpr double firstWait = 1;                 // before its first shot
constexpr double burningTime = 1;               // seconds in flames before it takes damage
constexpr double closeEnough = 5;               // distance from `shootPosition` that counts as arrived
constexpr int lowestArc = 25, highestArc = 60;  // how far above the postman the cannon aims, at random

}  // namespace

void ZombieCannoneer::Describe(Type<ZombieCannoneer>& type) {
  type.InheritFrom<GunCrew>();
  type.AddFields<&ZombieCannoneer::launch, &ZombieCannoneer::waitAfterShot, &ZombieCannoneer::pushSpeed,
                 &ZombieCannoneer::isStatic, &ZombieCannoneer::shootPosition>();
  type.AddPoses({"push"});
  type.AddClipMethods<&ZombieCannoneer::Aim, &ZombieCannoneer::StopAim, &ZombieCannoneer::PullLever,
                      &ZombieCannoneer::Shoot, &ZombieCannoneer::ResetShoot>();
}

void ZombieCannoneer::Init() {
  GunCrew::Init();
  auto& groans = Object().Add<Hum>();
  groans.sound = "ZombieIdle"_sound;
  groans.pause = 2;
  gun->broken.Add(this, &ZombieCannoneer::PushSurroundings);
}

SceneObject& ZombieCannoneer::Barrel() const { return *gun->Object().Find("Figure/mount/Barrel"); }
const SceneObject& ZombieCannoneer::Muzzle() const { return *Barrel().Find("Muzzle"); }

void ZombieCannoneer::Alert() {
  if (WakeUp()) PlayAlertCry("Zombie_Alert"_sound);
}

Routine ZombieCannoneer::Attack() {
  launch.shotCount = 1;
  if (!HasReachedPosition()) {
    Roll(true);
    co_await Until([this] { return HasReachedPosition(); });
    Roll(false);
  }
  SetPose("idle");
  co_await Seconds(firstWait);
  for (;;) {
    SetPose("startAim");
    co_await Until([this] { return InPose("idle"); });
    co_await Seconds(waitAfterShot);
  }
}

// --- Pushing the cannon

bool ZombieCannoneer::HasReachedPosition() const {
  return isStatic || !shootPosition || IsStuck() ||
         Object().Position().x <= shootPosition->Position().x + closeEnough;
}

void ZombieCannoneer::Roll(bool rolls) {
  if (rolls) SetPose("push");
  gun->anim->SetBool("move_FW", rolls);
  creaking->sound = rolls ? "Tank_Moving"_sound : "Cannon_Rotate"_sound;
  creaking->SetEnabled(rolls);
}

void ZombieCannoneer::EnemyFixedUpdate() {
  if (isDead || !gun || !InPose("push")) return;
  WalkForward(pushSpeed);
  Balance::Walk(*gun->Get<Body>(), pushSpeed * Facing());
}

// --- Shooting

void ZombieCannoneer::Aim() {
  constexpr double raising = 3, delay = 0.2;
  if (!InPose("startAim") || !gun) return;
  SetPose("aim");
  gun->anim->SetBool("aim", true);
  creaking->SetEnabled(true);
  launch.sizeOfShootingParabola = Random::Range(lowestArc, highestArc);
  const Vec2 from = Barrel().Position(),
             direction = LobAim::OffsetToPlayer(from) + Vec2{0, launch.AimHeightAbovePostman(from)};
  TurnBarrel(std::atan2(direction.y, std::abs(direction.x)) / degreesToRadians, raising, delay);
}

void ZombieCannoneer::TurnBarrel(double angle, double seconds, double delay) {
  turning.Kill();
  turning = Tween::TurnLocal(Barrel(), angle, seconds).After(delay).With(Ease::Linear);
}

void ZombieCannoneer::LowerBarrel() {
  constexpr double lowering = 0.3, delay = 0.9;
  TurnBarrel(0, lowering, delay);
}

void ZombieCannoneer::StopAim() {
  if (!gun) return;
  gun->anim->SetBool("aim", false);
  creaking->SetEnabled(false);
}

void ZombieCannoneer::PullLever() {
  if (!InPose("aim") || !gun) return;
  SetPose("shoot");
  gun->anim->SetTrigger("PullLever");
}

void ZombieCannoneer::Shoot() {
  constexpr double kick = 0.2;
  if (!InPose("shoot") || !gun) return;
  SceneObject& barrel = Barrel();
  const SceneObject& muzzle = Muzzle();
  if (SceneObject* ball = launch.Shoot(muzzle.Position(), playerDamageMain, *this))
    EnemyShot::IgnoreCollisions(*ball, gun->Object());
  ParticleSystem::PlayAll(muzzle);
  PlaySound("Cannon_Bazooka_Shot"_sound);
  const Vec2 back = FromAngle(barrel.LocalAngle()) * -1;
  Tween::MoveLocal(barrel, barrel.LocalPosition() + back, kick).BackAndForth(2);
  LowerBarrel();
}

void ZombieCannoneer::DrawDebug(Pencil& pencil) const {
  if (!gun) return;
  for (const double arc : {lowestArc, highestArc}) launch.DrawDebug(pencil, Muzzle().Position(), arc);
}

void ZombieCannoneer::ResetShoot() {
  if (InPose("shoot")) SetPose("idle");
}

void ZombieCannoneer::Interrupt() {
  GunCrew::Interrupt();
  if (!gun) return;
  gun->anim->SetBool("aim", false);
  gun->anim->SetBool("move_FW", false);
}

void ZombieCannoneer::Celebrate() {
  GunCrew::Celebrate();
  if (gun && !IsOffBalance()) LowerBarrel();
}

// --- Death

// Called when the gun breaks. The blast loses the tag of explosions, because it only pushes: it must neither
// tear the dead zombie apart nor light barrels.
void ZombieCannoneer::PushSurroundings() {
  constexpr double radius = 7, force = 600, time = 0.14;
  if (auto* blast = BlastController::Spawn(gun->Object().Position(), radius, force, time))
    blast->Object().tag = {};
}

void ZombieCannoneer::Burn() { Invoke(&ZombieCannoneer::PoisonDamage, burningTime); }

void ZombieCannoneer::ComeApart() { TearLimbsOff(*figure); }

}  // namespace quill
