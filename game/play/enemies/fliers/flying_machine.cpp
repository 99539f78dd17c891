#include "game/play/enemies/fliers/flying_machine.h"

#include <string_view>
#include <utility>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "engine/tween/tween.h"
#include "game/play/enemies/body_part.h"
#include "game/play/enemies/enemy_flying_holder.h"
#include "game/play/enemies/fly_apart.h"
#include "game/play/enemies/kick_back.h"
#include "game/play/enemies/wounds.h"
#include "game/play/structures/wreck.h"
#include "game/ui/sound/hum.h"

namespace quill {

COMPONENT(FlyingMachine);

void FlyingMachine::Describe(Type<FlyingMachine>& type) {
  type.InheritFrom<EnemyController>();
  type.AddFields<&FlyingMachine::cruise, &FlyingMachine::launch>();
  type.AddChildReferences<&FlyingMachine::damagedSmoke>();
}

void FlyingMachine::Init() {
  EnemyController::Init();
  figure = GetInChildren<Figure>();
  for (Body* each : figure->Limbs()) each->Object().Add<BodyPart>();
  cruise.SetFlyArea(*Object().Find("FlyArea")->Get<PolygonCollider>());
}

// --- Flying and attacking

void FlyingMachine::OnAlert() {
  launch.shotCount = 1;
  if (!std::exchange(isFlying, true))
    attack = StartWhileAlive(TakeOff());
  else if (!attack.Running())
    FlyToNextPlace();
}

Routine FlyingMachine::TakeOff() {
  constexpr double hopTime = 1, riseTime = 1.5, fullSpeed = 2;
  Get<EnemyFlyingHolder>()->DestroyPhysicsComponents();
  Get<Hum>()->SetEnabled(true);
  Assets::Instantiate("DustFX"_template, {.position = Object().Position()});
  Tween::Value(this, 0, fullSpeed, hopTime, [this](double speed) { anim->SetFloat("propeller", speed); });
  co_await cruise.Hop(Object(), hopTime);
  co_await cruise.FlyToMiddle(Object(), riseTime);
  co_await Tremble();
  co_await Attack();
}

void FlyingMachine::FlyToNextPlace() {
  if (isWinning) return;
  cruise.FlyToNextPlace(Object(), [this] { attack = StartWhileAlive(Attack()); });
}

Routine FlyingMachine::Tremble() {
  constexpr double time = 2, strength = 0.2;
  Tween::ShakePosition(figure->Object(), time, {.strength = {strength, strength}});
  co_await Seconds(time);
}

Routine FlyingMachine::Attack() {
  constexpr double afterShot = 0.4;
  if (isWinning) co_return;
  co_await Tremble();
  const LobAim::Landing landing = launch.ChooseLanding();  // the same for both shots
  for (const char* gun : {"frontGun", "backGun"}) {
    if (isWinning || (!hasBackCannon && gun == std::string_view("backGun"))) break;
    Shoot(*figure->Part(gun), landing);
    co_await Seconds(afterShot);
  }
  FlyToNextPlace();
}

void FlyingMachine::Shoot(SceneObject& gun, LobAim::Landing landing) {
  const SceneObject& muzzle = *gun.Find("Muzzle");
  launch.ShootAlong(-muzzle.Forward(), muzzle.Position(), playerDamageMain, *this, landing);
  ParticleSystem::PlayAll(muzzle);
  PlaySound("Cannon_Bazooka_Shot"_sound);
  KickBack(figure->Object(), 1, 0.2, 0.2);
}

// --- Wounds

void FlyingMachine::Hurt(const DamageArgs&) {
  PlaySound("Machine_Damaged"_sound);
  anim->SetBool("damaged", true);
  damagedSmoke->Play();
  LoseTail();
}

void FlyingMachine::LoseTail() {
  constexpr double slowest = 360, fastest = 720;  // degrees per second
  if (!std::exchange(hasBackCannon, false)) return;
  for (const char* each : {"backGun", "boom"})
    Wreck{.spin = Random::Range(slowest, fastest)}.Release(*figure->Part(each));
}

FlyingMachine::Parts FlyingMachine::PartsForParticles() const { return {*figure->Part("hull")}; }

void FlyingMachine::Burn() {
  constexpr double charTime = 4;
  auto& wood = *figure->Part("hull")->Get<SpriteRenderer>();
  Tween::Tint(wood, {0, 0, 0, 1}, charTime).Then([&wood] { Tween::Tint(wood, {1, 1, 1, 1}, charTime); });
  Start(&FlyingMachine::TakeDelayedFireDamage);
}

// The fire does no damage if another hit has done some meanwhile.
Routine FlyingMachine::TakeDelayedFireDamage() {
  constexpr double burnTime = 2.4;
  const int before = wounds->Health();
  co_await Seconds(burnTime);
  if (wounds->Health() == before) ReceiveDamage({.Point = Middle()});
}

// The pilot falls out.
void FlyingMachine::PlayDeath(const DamageArgs&) {
  PlaySound("Tank_Destroyed"_sound);
  LoseTail();
  figure->BecomeRagdoll();
  FlyApart(Object());
  Perish();
}

}  // namespace quill
