#include "game/play/player/player_controller.h"

#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/collider.h"
#include "game/base/cheats.h"
#include "game/base/open_scene.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_aim.h"
#include "game/play/player/player_body.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_loadout.h"
#include "game/play/player/player_moves.h"
#include "game/play/player/shooting_manager.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PlayerController);

namespace {

constexpr double protectedTime = 5;  // seconds without damage after a revival

}  // namespace

void PlayerController::Describe(Type<PlayerController>& type) {
  type.AddFields<&PlayerController::defaultPlayerHP>();
  type.AddClipMethods<&PlayerController::CanShoot, &PlayerController::ReviveCompleted>();
}

PlayerDynamicHolder* PlayerController::Holder() const { return GetInParents<PlayerDynamicHolder>(); }

// Weapons held at the hip have their own variant of every pose.
int PlayerController::PoseNumber(const Weapon* weapon, State pose) {
  const int manner = weapon && weapon->heldAtHip ? static_cast<int>(State::minigunIdle) : 0;
  return static_cast<int>(pose) + manner;
}

void PlayerController::ShowPose(State pose) {
  anim->SetInteger("state", PoseNumber(loadout->ActiveWeapon(), pose));
}

// --- Start

void PlayerController::OnCreate() {
  anim = GetInChildren<Animator>();
  aim = Get<PlayerAim>();
  loadout = Get<PlayerLoadout>();
  body = Get<PlayerBody>();
  moves = Get<PlayerMoves>();
  noShooting = ShootingManager::DisableShooting();
  SetupPetParams();
}

void PlayerController::OnStart() {
  if (PlayerProgress::Instance() && !loadout->ActiveWeapon()) loadout->Arm();
  const bool isInLevel = ScenesLoader::IsInLevel();
  if (!isInLevel)
    stageProtection = GOD_MODE.Acquire();  // in menus, the postman's own test shots may fall on him
  LevelProgression* level = isInLevel ? LevelProgression::Instance() : nullptr;
  if (level && !level->IsInitialized)
    level->levelInitialized.Add(this, &PlayerController::Init);
  else
    Init();
}

void PlayerController::Init() {
  aim->Init();
  // The tower's rooms are closed, so the postman is there from the start.
  if (PlayedLevel::Current().IsTower() && !isRespawned) {
    anim->Play("Bazooka Idle");
    anim->Advance(1);  // skips the entry animation, which would slide him through the wall
    return CanShoot();
  }
  anim->SetInteger("entryState", static_cast<int>(entryState));
}

void PlayerController::CanShoot() {
  BecomeReadyToShoot();
  const LevelProgression* level = LevelProgression::Instance();
  if (!level || level->stageEnded) return;
  stageProtection.Release();
  if (PlayerDynamicHolder* holder = Holder()) holder->hasDied = false;
}

void PlayerController::BecomeReadyToShoot() {
  AllowShooting();
  anim->SetBool("canShoot", LevelProgression::Instance());  // relaxed pose in menus
  anim->SetBool("IsAfterVictory", false);
  LevelEvents::inPosition.Raise();
}

// --- Health

const Pet* PlayerController::ActivePet() {
  const PlayerProgress* progress = PlayerProgress::Instance();
  return progress && !PlayedLevel::Current().IsTower() ? progress->GetPet() : nullptr;
}

void PlayerController::SetupPetParams() {
  const int share = halfHp ? 2 : 1;
  const Pet* pet = ActivePet();
  startingHp = defaultPlayerHP / share + (pet ? pet->healthBonus / share : 0);
  healthPoints = startingHp;
}

void PlayerController::AddArmorHealth(int amount) {
  if (isDead) return;  // the revived postman puts the armor on again
  const int bonus = halfHp ? amount / 2 : amount;
  healthPoints = std::max(1, healthPoints + bonus);
  startingHp += bonus;
  LevelEvents::hpChanged.Raise(nullptr);
}

void PlayerController::ReceiveDamage(const Collider& bodyPart, Vec2 from, int damage, Component* enemy) {
  const bool isHead = bodyPart.Object().name == "head";
  ReceiveDamage(isHead ? 2 * damage : damage, from, enemy);
}

void PlayerController::ReceiveDamage(int damage, Vec2 from, Component* enemy) {
  if (GOD_MODE || Cheats::godMode || isDead) return;
  const int lost = std::min(damage, healthPoints);
  healthPoints -= lost;
  anim->SetTrigger("hurt");
  body->ShowHit(from);
  if (PlayerDynamicHolder* holder = Holder()) holder->AnimateHpChange(-lost);
  LevelEvents::hpChanged.Raise(enemy);
  if (healthPoints == 0)
    Die(from);
  else
    SoundManager::PlayOnce("Player_Hurt"_sound);
}

void PlayerController::Heal() {
  const int healed = startingHp - healthPoints;
  healthPoints = startingHp;
  if (PlayerDynamicHolder* holder = Holder()) holder->AnimateHpChange(healed);
  LevelEvents::hpChanged.Raise(nullptr);
}

void PlayerController::HealAmount(int amount) {
  healthPoints = std::min(startingHp, healthPoints + amount);
  LevelEvents::hpChanged.Raise(nullptr);
}

// --- Death and revival

void PlayerController::Die(Vec2 from) {
  isDead = true;
  noShooting = ShootingManager::DisableShooting();
  aim->ResetShooting();
  PlayerDynamicHolder* holder = Holder();
  if (holder) holder->HideSpeechInstantly();
  const Vec2 fall = holder ? holder->DisableCollider() : Vec2();
  Object().SetParent(nullptr);  // the corpse no longer moves with the body that the postman stood on
  body->BecomeRagdoll(fall, from);
  SoundManager::PlayOnce("Player_Death"_sound);
  loadout->Invoke(&PlayerLoadout::DetachWeapon, Random::Range(0.1, 0.3));
  LevelEvents::playerDied.Raise();
}

void PlayerController::SuspendCombat() {
  noShooting = ShootingManager::DisableShooting();
  stageProtection = GOD_MODE.Acquire();
  aim->ResetShooting();
}

void PlayerController::StartRevived(const Loadout& kept, bool withHalfHp) {
  isRespawned = true;
  reviveProtection = GOD_MODE.Acquire();
  halfHp = withHalfHp;
  SetupPetParams();
  loadout->TakeOverLoadout(kept);
  ShowPose(State::idle);
  const bool isAtHip = loadout->ActiveWeapon() && loadout->ActiveWeapon()->heldAtHip;
  entryState = isAtHip ? EntryState::reviveMinigun : EntryState::revive;
  // Set at once. Otherwise the postman would be visible in the wrong place for one frame.
  anim->SetInteger("entryState", static_cast<int>(entryState));
}

void PlayerController::ReviveCompleted() {
  Invoke(&PlayerController::DisableGodMode, protectedTime);
  const LevelProgression* level = LevelProgression::Instance();
  if (level && level->switchingStage > 0) return;  // the postman is already moving to the next stage
  BecomeReadyToShoot();
  if (level && level->stageEnded) stageProtection = GOD_MODE.Acquire();
}

void PlayerController::DisableGodMode() {
  reviveProtection.Release();
  if (PlayerDynamicHolder* holder = Holder()) holder->hasDied = false;
}

}  // namespace quill
