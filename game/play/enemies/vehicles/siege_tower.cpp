#include "game/play/enemies/vehicles/siege_tower.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite_renderer.h"
#include "game/play/enemies/damaged_look.h"
#include "game/play/enemies/soldier.h"
#include "game/play/enemies/weak_spot.h"
#include "game/play/enemies/wounds.h"
#include "game/play/hits/explosion.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/wreck.h"
#include "game/play/view/camera_controller.h"
#include "game/ui/sound/hum.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(SiegeTower);

namespace {

enum Part {
  roof,
  postFront,
  platform,
  postRear,
  pole,
  cover,
  drawers,
  floor,
  spices,
  millFront,
  millRear,
  ladder,
  dresser,
  block,
  partCount
};

// The `falling` parts come down once none of the `supports` is left.
struct Collapse {
  std::vector<Part> supports, falling;
};
const Collapse collapses[] = {
    {{cover, drawers}, {roof, postFront, platform, postRear, pole, floor, spices}},
    {{cover, platform}, {postFront}},
    {{drawers, platform}, {postRear, roof, pole}},
    {{postFront, postRear}, {platform}},
    {{drawers, floor}, {spices}},
    {{cover, block}, {millFront}},
    {{block, drawers}, {millRear, ladder, dresser}},
    {{millFront, block, millRear},
     {roof, postFront, platform, postRear, pole, cover, drawers, floor, spices, ladder, dresser}},
};

constexpr int hammerLayer = 1;
constexpr double startDelay = 0.6, protectionTime = 1, deathTime = 2;

}  // namespace

void SiegeTower::Describe(Type<SiegeTower>& type) {
  type.InheritFrom<EnemyController>();
  type.AddFields<&SiegeTower::speed, &SiegeTower::triggers>();
  type.AddChildReference<&SiegeTower::destroyables>("Parts");
  type.AddChildReferences<&SiegeTower::cannoneer, &SiegeTower::archerTop, &SiegeTower::archerBottom,
                          &SiegeTower::machine, &SiegeTower::wheels, &SiegeTower::shadow, &SiegeTower::midCol,
                          &SiegeTower::bottomCol, &SiegeTower::cooker, &SiegeTower::idleSmoke,
                          &SiegeTower::reactSmoke, &SiegeTower::engineDeath, &SiegeTower::engineDamaged,
                          &SiegeTower::hammerDebris>();
  type.AddClipMethods<&SiegeTower::GetSmoke, &SiegeTower::StartMoving, &SiegeTower::Stop,
                      &SiegeTower::ShakeCamera>();
}

void SiegeTower::Init() {
  EnemyController::Init();
  anim = machine->Get<Animator>();
  for (const Ref<SpriteRenderer>& each : triggers)
    if (each) each->SetEnabled(false);
  for (const Ref<SceneObject>& each : destroyables)
    each->Get<Explodable>()->exploded.Add(this, [this](SceneObject&) { RaiseHammer(); });
  for (Soldier* each : {cannoneer.Get(), archerTop.Get(), archerBottom.Get()})
    each->enemyDied.Add(this, &SiegeTower::RaiseHammer);
  archerTop->hasProtection = archerBottom->hasProtection = true;
}

void SiegeTower::EnemyUpdate() {
  EnemyController::EnemyUpdate();
  CheckDestroyables();
}

// --- Rolling

void SiegeTower::OnAlert() { anim->SetTrigger("Engine_React"); }

// A hit during the celebration doesn't start the tower. The alert after the postman's respawn does.
void SiegeTower::GetSmoke() {
  if (isWinning || idleSmoke->IsPlaying()) return reactSmoke->Play();
  idleSmoke->Play();
  Invoke(&SiegeTower::StartMoving, startDelay);
}

void SiegeTower::Roll(double pace) {
  constexpr double rolling = 2;  // units per second at which the wheels' clip looks right
  if (isDead || isWinning) pace = 0;
  Get<Body>()->SetVelocity({-speed * pace, 0});
  wheels->Get<Animator>()->SetFloat("MovementSpeed", speed * pace / rolling);
  Get<Hum>()->SetEnabled(pace > 0);
}

void SiegeTower::Celebrate() {
  hammerState = HammerState::Raised;
  Stop();
  idleSmoke->Stop();
}

// --- The mallet

void SiegeTower::RaiseHammer() {
  using enum HammerState;
  if (std::exchange(hammerState, Raised) != Raised && !isDead) anim->SetTrigger("Raise_Hammer");
}

void SiegeTower::DestroyObstacle() {
  hammerState = HammerState::ClearedObstacle;
  anim->SetTrigger("Clear_Obstacle");
}

// The tower keeps rolling slowly while it strikes.
void SiegeTower::AttackPlayer() {
  constexpr double creeping = 0.1;
  if (isDead) return;
  anim->SetTrigger("Crush_Player");
  speed *= creeping;
  Roll(1);
}

void SiegeTower::ShakeCamera() {
  CameraController::ShakeCamera();
  hammerDebris->Play();
}

bool SiegeTower::CanKillPlayer() const {
  constexpr double from = 0.2, to = 0.48;  // part of the clip in which the mallet can hit the postman
  const double time = anim->NormalizedTime(hammerLayer);
  return !isDead && !recoveryFromHammerBlow.Running() && anim->ClipName(hammerLayer) == "Crush_Player" &&
         time > from && time < to;
}

void SiegeTower::StopHammer() {
  if (!recoveryFromHammerBlow.Running()) recoveryFromHammerBlow = Start(&SiegeTower::RecoverFromHammerBlow);
}

// If the mallet is blocked in mid-strike, it pushes for a moment, gives up and swings back. After a complete
// strike it only rests.
Routine SiegeTower::RecoverFromHammerBlow() {
  constexpr double landed = 0.46, rest = 0.5, strain = 0.01;
  if (anim->NormalizedTime(hammerLayer) > landed) {
    co_await Seconds(rest);
    co_return;
  }
  anim->SetFloat("Hammer_Speed", strain);
  co_await Seconds(1);
  anim->SetFloat("Hammer_Speed", 0);
  co_await Seconds(1);
  anim->SetFloat("Hammer_Speed", -1);
  while (std::fmod(anim->NormalizedTime(hammerLayer), 1) > strain) co_await NextFrame();
  anim->SetFloat("Hammer_Speed", 1);
}

// --- Hits

// While the roof is there, its lightning rod protects the tower.
HitResult SiegeTower::DamageEnemy(const DamageArgs& hit) {
  if (hit.Bones != SkeletonType::None)
    return Holds(roof) ? HitResult::Stopped : EnemyController::DamageEnemy(hit);
  return hit.ByPet || ReachesSpot(*cooker, hit) ? EnemyController::DamageEnemy(hit) : HitResult::Stopped;
}

void SiegeTower::Hurt(const DamageArgs&) {
  using enum HammerState;
  anim->SetTrigger("Engine_React");
  if (std::exchange(hammerState, Lowered) != Lowered) anim->SetTrigger("Lower_Hammer");
  PlaySound("Wood_Destruction"_sound);
  engineDamaged->Object().SetActive(true);
  // The first wound damages the parts just above the cooker, the second one all parts.
  for (int part = wounds->Health() == 1 ? roof : millFront; part < partCount; ++part)
    if (Holds(part)) ShowDamage(*destroyables[part]);
}

// --- Wooden parts

bool SiegeTower::Holds(int part) const {
  const Ref<SceneObject>& object = destroyables[part];
  return object && object->ActiveInHierarchy() && object->Parent();
}

void SiegeTower::Drop(int part) {
  if (Holds(part)) Wreck{.crumbles = false}.Release(*destroyables[part]);
}

void SiegeTower::CheckDestroyables() {
  for (const Collapse& each : collapses)
    if (std::ranges::none_of(each.supports, [this](Part part) { return Holds(part); }))
      for (const Part part : each.falling) Drop(part);
  midCol->SetEnabled(Holds(floor));
  bottomCol->SetEnabled(Holds(block));
  if (!Holds(cover) && !IsInvokePending(&SiegeTower::LoseProtection))
    Invoke(&SiegeTower::LoseProtection, protectionTime);
}

void SiegeTower::LoseProtection() {
  for (Soldier* each : {archerTop.Get(), archerBottom.Get()})
    if (each) each->hasProtection = false;
}

// --- Death

void SiegeTower::PlayDeath(const DamageArgs&) {
  Stop();
  anim->SetEnabled(false);
  engineDamaged->Stop();
  engineDeath->Play();
  Start(&SiegeTower::Explosion);
  CountAsDead();
}

// The explosion is spread over several frames. Otherwise, slow phones would stutter.
Routine SiegeTower::Explosion() {
  constexpr double light = 10;  // mass below which parts spin fast
  constexpr int partsAtOnce = 5;
  co_await Seconds(deathTime);
  const Vec2 engine = cooker->Object().Position();
  quill::Explosion blast;
  blast.killerType = KillerType::NoEnemyDmg;
  blast.playerDamage = 0;
  blast.destructionRadius = 8;
  blast.blastForce = 800;
  blast.animationSize = 2;
  blast.groundHoleSize = 0;
  blast.ShowVisualEffect(engine);
  PlaySound("Wood_Destruction"_sound);
  shadow->SetActive(false);
  idleSmoke->Stop();
  engineDeath->Stop();
  machine->Get<Figure>()->BecomeRagdoll();  // parts without a body stay attached to the cooker or the mallet
  const std::vector<SceneObject*> pieces = machine->Children();
  for (SceneObject* each : pieces)
    if (!each->Get<Body>()) each->SetParent(&cooker->Object());
  for (Body* each : machine->GetAllInChildren<Body>()) {
    const double spin = each->Mass() < light ? 1000 : 50;
    Wreck{.spin = Random::Range(-spin, spin), .crumbles = false}.Release(each->Object());
  }
  // Breaks all parts. The machine would press those that survive the blast into the ground, where they would
  // stay forever.
  for (int part = 0; part < partCount; ++part) {
    if (part % partsAtOnce == 0) co_await NextFrame();
    if (const Ref<SceneObject> each = destroyables[part])
      each->Get<Explodable>()->Explode(false, ScorchType::Fire, false, false);
  }
  co_await NextFrame();
  blast.Burst(engine + Vec2{0, 10});
}

}  // namespace quill
