#include "game/play/enemies/fliers/flying_gunner.h"

#include <algorithm>
#include <cmath>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "engine/render/particle_system.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/base/layer.h"
#include "game/play/enemies/enemy_flying_holder.h"
#include "game/play/enemies/fliers/flight_space.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/ui/sound/hum.h"

namespace quill {

COMPONENT(FlyingGunner);

namespace {

constexpr double aimTolerance = 2;                   // degrees
constexpr double aimFromAbove = 15, aimFromLow = 8;  // heights above the postman's feet at which to aim
constexpr int droppedThing = 25;
constexpr double dropTime = 8;

}  // namespace

void FlyingGunner::Describe(Type<FlyingGunner>& type) {
  type.InheritFrom<LimbedEnemy>();
  type.AddFields<&FlyingGunner::cruise, &FlyingGunner::launch, &FlyingGunner::speedOfAiming,
                 &FlyingGunner::timeBeforeShoot>();
  type.AddChildReferences<&FlyingGunner::propellerPop>();
  type.AddPoses({"idleGround", "idleFlight", "alert", "jumpToFly", "aiming"});
  type.AddClipMethods<&FlyingGunner::PropellerPop, &FlyingGunner::GetOffGround>();
  type.AddMethods<&FlyingGunner::CheckShield>();
}

void FlyingGunner::Init() {
  LimbedEnemy::Init();
  muzzle = figure->Part("bow")->Find("Muzzle");
  cruise.SetFlyArea(*Object().Find("FlyArea")->Get<PolygonCollider>());
}

// --- Taking off

void FlyingGunner::OnAlert() {
  launch.shotCount = 1;
  if (isFlying) return FlyToNextPlace();
  if (!InPose("idleGround")) return;
  SetPose("alert");
  PlayAlertCry("Enemy_Alert"_sound);
}

// Called when the gunner loses its balance, for example because the floor breaks. Alerts the gunner, too.
void FlyingGunner::JumpInAir() {
  if (isDead) return;
  WakeUp();
  SetPose("jumpToFly");
}

void FlyingGunner::PropellerPop() {
  Get<EnemyFlyingHolder>()->DestroyPhysicsComponents();
  propellerPop->Play();
}

void FlyingGunner::GetOffGround() {
  if (isDead || isFlying) return;
  isFlying = true;
  SetPose("idleFlight");
  Get<Hum>()->SetEnabled(true);
  Assets::Instantiate("DustFX"_template, {.position = Object().Position()});
  attack = StartWhileAlive(RiseToMiddle());
}

Routine FlyingGunner::RiseToMiddle() {
  constexpr double hopTime = 0.3, riseTime = 1.5;
  co_await cruise.Hop(Object(), hopTime);
  co_await cruise.FlyToMiddle(Object(), riseTime);
  PrepareToShoot();
}

// --- Fighting

void FlyingGunner::FlyToNextPlace() {
  attack.Stop();
  cruise.FlyToNextPlace(Object(), [this] { PrepareToShoot(); });
}

void FlyingGunner::PrepareToShoot() {
  if (!isWinning) attack = StartWhileAlive(Attack());
}

Routine FlyingGunner::Attack() {
  constexpr double raiseTime = 0.4, recoil = 1.5, recoilTime = 0.2;
  SetPose("aiming");
  co_await Seconds(raiseTime);  // the clip raises the gun before it can be aimed
  for (double sweep = speedOfAiming; !IsGunAimedAbovePlayer(); co_await NextFrame()) {
    const double aim = std::clamp(anim->GetFloat("Aim") + sweep * Time::Delta(), 0.0, 1.0);
    anim->SetFloat("Aim", aim);
    if (aim == 0 || aim == 1) sweep = aim == 0 ? speedOfAiming : -speedOfAiming;
  }
  co_await Seconds(timeBeforeShoot);
  Shoot();
  const Vec2 place = Object().Position(), back = place + muzzle->Forward() * recoil;
  co_await Tween::Move(
      Object(), FlightSpace(Object()).IsOpen(FlightPath::Straight(place, back)) ? back : place, recoilTime)
      .With(Ease::InOutSine);
  co_await Tween::Move(Object(), place, recoilTime).With(Ease::InOutSine);
  anim->SetTrigger("reload");
  FlyToNextPlace();
}

bool FlyingGunner::IsGunAimedAbovePlayer() const {
  const PlayerDynamicHolder* holder = PlayerDynamicHolder::Instance();
  if (!holder) return false;
  const Vec2 player = holder->Object().Position();
  const bool isHigh = Object().Position().y - 2 > player.y;
  const Vec2 direction = player + Vec2{0, isHigh ? aimFromAbove : aimFromLow} - muzzle->Position();
  return std::abs(SignedAngle(direction.Angle() - (-muzzle->Forward()).Angle())) < aimTolerance;
}

void FlyingGunner::Shoot() {
  launch.ShootAlong(-muzzle->Forward(), muzzle->Position(), playerDamageMain, *this);
  anim->SetTrigger("shoot");
  ParticleSystem::PlayAll(*muzzle);
  PlaySound("Musket_Fire"_sound);
}

// Stops an attack, but not a flight. The respawned postman alerts the gunner again.
void FlyingGunner::Celebrate() {
  if (!InPose("aiming")) return;
  attack.Stop();
  SetPose("idleFlight");
}

// --- Death

// Kills the gunner when it flies into terrain. Its limbs don't notice that: limbs moved by the animator don't
// collide with terrain.
void FlyingGunner::EnemyFixedUpdate() {
  if (isDead || !isFlying) return;
  if (Physics::FirstAtPoint(Middle(), {.layers = Layer::allGround, .triggers = false})) Die({});
}

void FlyingGunner::OnChildCollision(const Contact& contact) {
  if (!isDead && contact.other && IsKnockedDown(contact)) Die({});
}

void FlyingGunner::PlayDeath(const DamageArgs& hit) {
  PlayDeathCry("Enemy_Death"_sound);
  PlayRagdollDeath(hit);
  DropWeapons();
}

void FlyingGunner::DropWeapons() {
  SceneObject& pack = *figure->Part("pack");
  for (const char* each : {"gear", "rotor"}) figure->Part(each)->SetParent(&pack);
  Drop(pack, 3, droppedThing, dropTime);
  Drop(*figure->Part("bow"), 3, droppedThing, dropTime);
}

}  // namespace quill
