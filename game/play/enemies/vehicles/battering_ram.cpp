#include "game/play/enemies/vehicles/battering_ram.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "game/base/tags.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/enemies/wounds.h"
#include "game/play/hits/blast_controller.h"
#include "game/play/player/balance.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/structures/explodable.h"
#include "game/play/structures/wreck.h"
#include "game/ui/sound/hum.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(BatteringRam);
COMPONENT(BatteringRamPart);

namespace {

constexpr double startDelay = 0.25;
constexpr double deepestHole = 1, steepest = 10;

// True if the part was shot off or has burned away.
bool IsLost(const Ref<SceneObject>& part) { return !part || !part->Get<Collider>()->Enabled(); }

// The pieces don't collide with the pushers, which would stumble over them.
void Shatter(SceneObject* part) {
  if (auto* wood = part ? part->Get<Explodable>() : nullptr)
    wood->Explode(false, ScorchType::Fire, true, false);
}

}  // namespace

void BatteringRam::Describe(Type<BatteringRam>& type) {
  type.AddFields<&BatteringRam::speed, &BatteringRam::hangsOnBeam, &BatteringRam::enemy1,
                 &BatteringRam::enemy2, &BatteringRam::forwardPart, &BatteringRam::topPart,
                 &BatteringRam::aftPart, &BatteringRam::basePart, &BatteringRam::forwardWheel,
                 &BatteringRam::backWheel, &BatteringRam::holeChecker, &BatteringRam::bodyCollider>();
  type.AddPoses({"idle", "rolling"});
}

void BatteringRam::Init() {
  rb = Get<Body>();
  anim = GetInChildren<Animator>();
  wounds = Get<Wounds>();
  rumble = &Object().Add<Hum>();
  rumble->sound = "Cart_Moving"_sound;
  rumble->SetEnabled(false);
  startingYPos = holeChecker->Position().y;
  for (EnemyController* each : {enemy1.Get(), enemy2.Get()})
    if (auto* pusher = each ? each->Get<IRamPusher>() : nullptr) pusher->SetProtection(true);
}

// --- Rolling

void BatteringRam::StartMoving() {
  if (isPushing || isBroken) return;
  isPushing = true;
  wounds->Show();
  Invoke(&BatteringRam::Move, startDelay);
}

void BatteringRam::Move() {
  if (!isPushing) return;
  anim->SetPose("rolling");
  rumble->SetEnabled(true);
}

void BatteringRam::StopMoving() {
  isPushing = false;
  anim->SetPose("idle");
  rumble->SetEnabled(false);
}

bool BatteringRam::HasPushers() const { return (enemy1 && !enemy1->isDead) || (enemy2 && !enemy2->isDead); }

bool BatteringRam::IsStuck() const {
  return holeChecker->Position().y < startingYPos - deepestHole ||
         std::abs(SignedAngle(Object().Angle())) > steepest;
}

void BatteringRam::OnPhysicsStep() {
  if (!IsInited || isBroken || IsInvokePending(&BatteringRam::BreakRam)) return;
  if (anim->InPose("rolling")) Balance::Walk(*rb, -speed);
  SpreadFire();
  TakeDamageForLostParts();
  if (IsStuck())
    BreakWheel();
  else if (!HasPushers() || !basePart || (IsLost(forwardPart) && IsLost(aftPart)) ||
           (hangsOnBeam && IsLost(topPart)))
    BreakRam();
}

// --- Breaking

void BatteringRam::SpreadFire() const {
  std::vector<WoodBarricade*> boards;
  for (const Ref<SceneObject>& part : {forwardPart, topPart, aftPart, basePart})
    if (auto* board = part ? part->Get<WoodBarricade>() : nullptr) boards.push_back(board);
  if (std::ranges::any_of(boards, &WoodBarricade::IsBurning))
    std::ranges::for_each(boards, &WoodBarricade::BurnWood);
}

void BatteringRam::TakeDamageForLostParts() {
  const int lost = IsLost(forwardPart) + IsLost(topPart) + IsLost(aftPart);
  if (lost == lostParts) return;
  wounds->TakeDamage(lost - lostParts);
  lostParts = lost;
  if (!IsLost(forwardPart)) return;
  Free(enemy1.Get(), false);
  if (auto* floor = basePart ? basePart->Get<Collider>() : nullptr) floor->SetEnabled(true);
}

void BatteringRam::Stop() {
  StopMoving();
  isBroken = true;
  anim->SetEnabled(false);
  wounds->LoseAllHealth();
  DropWheel(forwardWheel.Get());
}

// The ram is stuck in a hole or on a slope. The pushers leave it and throw their weapons.
void BatteringRam::BreakWheel() {
  Stop();
  Get<Collider>()->SetEnabled(false);
  for (SceneObject* each : {bodyCollider.Get(), backWheel.Get()}) each->Get<Collider>()->SetEnabled(true);
  for (EnemyController* each : {enemy1.Get(), enemy2.Get()}) Free(each, true);
}

void BatteringRam::BreakRam() {
  Stop();
  for (EnemyController* each : {enemy1.Get(), enemy2.Get()}) Free(each, false);
  for (SceneObject* part : {basePart.Get(), forwardPart.Get(), topPart.Get(), aftPart.Get()}) Shatter(part);
  DropWheel(backWheel.Get());
  BlastController::Spawn(Object().Position(), 6, 200, 0.15);
  if (hangsOnBeam) SoundManager::PlayOnceAt(Object().Position(), "ZombieRamDestroyed"_sound);
  Object().Destroy();
}

void BatteringRam::Free(EnemyController* pusher, bool throwWeapon) {
  auto* role = pusher && !pusher->isDead ? pusher->Get<IRamPusher>() : nullptr;
  if (!role) return;
  role->SetProtection(false);
  role->AbandonRam(throwWeapon);
}

void BatteringRam::DropWheel(SceneObject* wheel) {
  if (!wheel || !wheel->IsSelfOrDescendantOf(Object())) return;
  wheel->Get<Collider>()->SetEnabled(true);
  Wreck{}.Release(*wheel);
}

void BatteringRam::OnTrigger(const Trigger& trigger) {
  if (IsInited && !isBroken && trigger.other && trigger.other->tag == Tags::Player1) BreakRam();
}

// --- The meat hammer

bool BatteringRam::IsFatal(const DamageArgs& hit) const {
  constexpr double below = 1;  // distance below the beam's center at which hits still count
  // Traps and the annihilation gun always destroy the ram.
  if (hit.CustomData.IsOneOf({Tags::Trap, Tags::Annihilation})) return true;
  if (!hit.BreaksDevices() || IsLost(topPart)) return false;
  const Vec2 from = hit.Origin();
  return from.x > forwardWheel->Position().x &&
         from.y > topPart->Get<Collider>()->Bounds().Center().y - below;
}

HitResult BatteringRam::Damage(const DamageArgs& hit) {
  constexpr double nukeTime = 0.2;  // seconds for which the boards still protect the pushers from the blast
  if (!hangsOnBeam || !IsInited || isBroken) return HitResult::Stopped;
  if (IsInvokePending(&BatteringRam::BreakRam)) return HitResult::FliesOn;
  if (hit.Type == KillerType::Nuke)
    Invoke(&BatteringRam::BreakRam, nukeTime);
  else if (IsFatal(hit))
    BreakRam();
  else
    return HitResult::Stopped;
  return HitResult::FliesOn;
}

HitResult BatteringRamPart::Damage(const DamageArgs& hit) {
  auto* ram = GetInParents<BatteringRam>();
  if (ram && ram->Damage(hit) == HitResult::FliesOn) return HitResult::FliesOn;
  return WoodBarricade::Damage(hit);
}

}  // namespace quill
