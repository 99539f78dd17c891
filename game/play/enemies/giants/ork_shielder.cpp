#include "game/play/enemies/giants/ork_shielder.h"

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "game/play/enemies/attack_player_trigger.h"
#include "game/play/enemies/enemy_shield.h"
#include "game/play/enemies/shield_generator.h"

namespace quill {

COMPONENT(OrkShielder);

namespace {

constexpr int droppedBrush = 25;  // its sorting order
constexpr double dropTime = 8;

}  // namespace

void OrkShielder::Describe(Type<OrkShielder>& type) {
  type.InheritFrom<LimbedEnemy>();
  type.AddFields<&OrkShielder::speed, &OrkShielder::runSpeed, &OrkShielder::shield, &OrkShielder::generators,
                 &OrkShielder::triggers>();
  type.AddPoses({"idle", "shieldStart", "shieldStop", "walk", "run", "attack", "attackL", "attackR",
                 "victory", "stop"});
  type.AddClipMethods<&OrkShielder::StartShield, &OrkShielder::StartWalk, &OrkShielder::DamagePlayer,
                      &OrkShielder::StompSound>();
}

void OrkShielder::Init() {
  LimbedEnemy::Init();
  shield->deactivate.Add(this, &OrkShielder::StopShield);
  for (const Ref<ShieldGenerator>& each : generators) each->Object().SetParent(Object().Parent());
}

// --- Shield

void OrkShielder::OnAlert() {
  if (hasStopped || !shieldStarted)
    SetPose("shieldStart");
  else
    StartWalk();
}

void OrkShielder::StartShield() {
  if (std::exchange(shieldStarted, true) || !shield) return;
  shield->ForceAlert();
  for (const Ref<ShieldGenerator>& each : generators)
    if (each) each->ForceAlert();
}

void OrkShielder::StopShield() {
  shield = nullptr;
  if (!isDead) SetPose("shieldStop");
}

// --- Walking and attacking

// Resets the trigger, so that a postman who is already in reach is attacked again.
void OrkShielder::StartWalk() {
  if (auto* reach = triggers->GetInChildren<AttackPlayerTrigger>()) reach->isTriggered = false;
  SetPose(hasStopped ? "stop" : shield ? "walk" : "run");
}

void OrkShielder::EnemyFixedUpdate() {
  if (isDead || !IsWalking() || IsStruckByLightning()) return StopWalking();
  if (!WalkForward(InPose("run") ? runSpeed : speed)) ThrowWeapon();
}

void OrkShielder::ThrowWeapon() {
  hasStopped = true;
  if (IsWalking()) SetPose("stop");
}

// Never strikes the same way twice in a row.
void OrkShielder::AttackPlayer() {
  std::vector<std::string_view> blows{"attack", "attackL", "attackR"};
  std::erase_if(blows, [this](std::string_view blow) { return InPose(blow); });
  SetPose(RandomValue(blows));
}

void OrkShielder::DamagePlayer() {
  if (StrikePlayer("OrkAttack"_sound, Object().Position())) AttackPlayer();
}

// --- Wounds

HitResult OrkShielder::DamageEnemy(const DamageArgs& hit) {
  return shield && !wasSetOnFire ? HitResult::Stopped : LimbedEnemy::DamageEnemy(hit);
}

void OrkShielder::Burn() {
  wasSetOnFire = true;
  LimbedEnemy::Burn();
}

void OrkShielder::Hurt(const DamageArgs&) {
  PlaySound("OrkDamaged"_sound);
  Splash();
}

void OrkShielder::PlayDeath(const DamageArgs& hit) {
  triggers->SetActive(false);
  // Fire hurts the enemy even inside its shield, so the shield may still be up.
  for (const Ref<ShieldGenerator>& each : generators)
    if (each) each->SwitchOff();
  PlaySound("OrkDeath"_sound);
  PlayRagdollDeath(hit);
  Drop(*figure->Part("brush"), 8, droppedBrush, dropTime);
}

}  // namespace quill
