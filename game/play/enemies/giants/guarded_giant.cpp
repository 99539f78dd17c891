#include "game/play/enemies/giants/guarded_giant.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "game/play/enemies/wounds.h"
#include "game/play/structures/wreck.h"

namespace quill {

namespace {

constexpr std::string_view guarded = "Shield";
constexpr double shieldBurnTime = 3, timeToRecover = 2.5;
constexpr double bladeReach = 3;

}  // namespace

void GuardedGiant::Describe(Type<GuardedGiant>& type) {
  type.InheritFrom<LimbedEnemy>();
  type.AddFields<&GuardedGiant::speed, &GuardedGiant::triggers>();
  type.AddPoses({"idle", "idleSleeping", "alert", "walk", "attack", "victory"});
  type.AddOptionalPoses({"idleShield", "alertShield", "walkShield", "attackShield", "victoryShield"});
  type.AddClipMethods<&GuardedGiant::Walk, &GuardedGiant::DamagePlayer, &GuardedGiant::StompSound>();
}

void GuardedGiant::Init() {
  LimbedEnemy::Init();
  shield = figure->Part("shield");
  sword = figure->Part("sword");
  if (sleepEffect) sleepEffect->SetActive(true);
  SetPose("idleSleeping");
}

void GuardedGiant::SetPose(std::string_view pose) {
  const std::string withShield = std::string(pose).append(guarded);
  LimbedEnemy::SetPose(HasShield() && anim->HasPose(withShield) ? withShield : pose);
}

bool GuardedGiant::InPose(std::string_view pose) const {
  return LimbedEnemy::InPose(pose) || LimbedEnemy::InPose(std::string(pose).append(guarded));
}

std::string GuardedGiant::PoseWithoutShield() const {
  std::string_view pose = anim->PoseName();
  pose = pose.substr(0, pose.find_last_not_of("0123456789") + 1);
  if (pose.ends_with(guarded)) pose.remove_suffix(guarded.size());
  return std::string(pose);
}

// --- Waking up, walking, celebrating

void GuardedGiant::OnAlert() {
  if (lastState.empty())
    SetPose("alert");
  else
    Invoke(&GuardedGiant::LastState, timeToRecover);
}

void GuardedGiant::Celebrate() {
  lastState = IsAsleep() || InPose("alert") ? "" : PoseWithoutShield();
  SetPose("victory");
}

// If the postman was revived within reach, the giant is already striking and must not walk on past him.
void GuardedGiant::LastState() {
  if (!InPose("attack")) SetPose(lastState);
}

// The giant stands still while it plays the clip for the loss of its shield.
bool GuardedGiant::IsWalking() const {
  return !isDead && InPose("walk") && !anim->IsInState("Shield Lost") && !IsStruckByLightning();
}

void GuardedGiant::EnemyFixedUpdate() {
  if (!IsWalking()) return StopWalking();
  if (!WalkForward(speed)) ThrowWeapon();
}

Vec2 GuardedGiant::FrontFootPosition() const {
  const double one = figure->Part("footN")->Position().x, other = figure->Part("footF")->Position().x;
  return {Facing() < 0 ? std::min(one, other) : std::max(one, other), Object().Position().y};
}

void GuardedGiant::StompSound() {
  PlaySound("Giant_Stomp"_sound);
  Assets::Instantiate("DustFX"_template, {.position = FrontFootPosition()});
}

// --- Attack

void GuardedGiant::AttackPlayer() { SetPose("attack"); }

void GuardedGiant::DamagePlayer() {
  if (StrikePlayer("Player_Impact"_sound, sword->Position() + Vec2{bladeReach, 0})) AttackPlayer();
}

// --- Shield

HitResult GuardedGiant::DamageEnemy(const DamageArgs& hit) {
  const bool counts = !wounds->IsInvulnerable();
  const HitResult answer = LimbedEnemy::DamageEnemy(hit);
  if (counts && !isDead) DestroyShield(hit.Type);
  return answer;
}

void GuardedGiant::DestroyShield(KillerType killerType) {
  if (!HasShield()) return;
  Wreck plank;
  if (killerType != KillerType::CannonBall) plank.scorch = ScorchType::Smoke;
  for (SceneObject* each : std::vector<SceneObject*>(shield->Children())) plank.Release(*each);
  PlaySound("Wood_Destruction"_sound);
  const std::string activity = PoseWithoutShield();
  shield->Destroy();
  shield = nullptr;
  if (IsAsleep()) return Alert();
  if (activity != "alert") anim->SetTrigger("shieldLost");
  SetPose(activity);
}

void GuardedGiant::Burn() {
  LimbedEnemy::Burn();
  if (isDead || !HasShield()) return;
  Start(GetBurningParticles({shield}));
  Invoke(&GuardedGiant::BurnShield, shieldBurnTime);
}

void GuardedGiant::BurnShield() {
  if (!HasShield()) return;
  ReceiveDamage({});
  if (!isDead) DestroyShield(KillerType::Regular);
}

}  // namespace quill
