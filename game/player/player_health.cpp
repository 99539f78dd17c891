// The postman's health: what hurts him, how he dies, and how he comes back.
#include <algorithm>

#include "engine/anim/animator.h"
#include "engine/anim/figure.h"
#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/core/addressable_utils.h"
#include "game/core/camera_controller.h"
#include "game/core/sound_manager.h"
#include "game/levels/level_info.h"
#include "game/levels/level_progression.h"
#include "game/persistence/player_progress.h"
#include "game/player/player_controller.h"
#include "game/player/player_dynamic_holder.h"
#include "game/player/player_weapon.h"
#include "game/player/shooting_manager.h"
#include "game/projectiles/destruction_radius.h"
#include "game/projectiles/killer_radius.h"
#include "game/services/analytics_events_manager.h"

namespace quill {

COMPONENT(PlayerBodyPart);

namespace {

constexpr double monkeyForce = 10;  // the monkey pulls with him
constexpr double mostKnock = 50;    // beyond, neither speed nor mass hurts more
constexpr double deathPush = 10;    // for each unit from where the blow came
constexpr double fallPush = 5;      // what his fall's speed is worth to head and chest
constexpr double soulDelay = 1.2;
constexpr double landingRadius = 1, landingKillRadius = 3.8;
constexpr double protection = 5;  // seconds after he is back

}  // namespace

// --- Health

void PlayerController::SetupPetParams() {
  const int share = halfHp ? 2 : 1;
  const PlayerProgress* progress = PlayerProgress::Instance();
  const Pet* pet = progress ? progress->GetPet() : nullptr;
  startingHp = defaultPlayerHP / share + (pet ? pet->healthBonus / share : 0);
  healthPoints = startingHp;
  petForceMultiplier = pet && pet->petType == PetType::Monkey ? monkeyForce : 0;
}

void PlayerController::AddArmorHealth(int amount) {
  const int bonus = halfHp ? amount / 2 : amount;
  healthPoints += bonus;
  startingHp += bonus;
  hpChanged.Raise(nullptr);
}

void PlayerController::ReceiveDamage(const Collider& bodyPart, Vec2 from, int damage, Component* enemy) {
  const bool isHead = bodyPart.Object().name == "head";
  ReceiveDamage(isHead ? 2 * damage : damage, from, enemy);
}

void PlayerController::ReceiveDamage(int damage, Vec2 from, Component* enemy) {
  if (GOD_MODE || isDead) return;
  healthPoints = std::max(healthPoints - damage, 0);
  anim->SetTrigger("hurt");
  ShowHit(from);
  if (PlayerDynamicHolder* holder = Holder()) holder->AnimateHpChange(-damage);
  hpChanged.Raise(enemy);
  if (healthPoints == 0) Die(from);
}

void PlayerController::ShowHit(Vec2 from) const {
  constexpr Vec2 heart{0, 1};
  constexpr double skin = 1.1;
  if (!bloodSpawnPosition) return;
  const Vec2 middle = bloodSpawnPosition->Position() + heart;
  const Vec2 side = from == Vec2() ? Vec2() : (from - middle).Normalized() * skin;
  Assets::Instantiate("PostmanHit", {.position = middle + side});
}

void PlayerController::ReceiveKnock(const Contact& contact) {
  const bool isLoose = contact.other && !contact.other->Parent() && contact.other->name != "Parent";
  if (isLoose || contact.speed <= speedThresholdForDamage || isDead) return;
  const double mass = contact.otherBody ? contact.otherBody->Mass() : mostKnock;
  const auto damage =
      static_cast<int>(damageMultiplier * std::min(contact.speed, mostKnock) * std::min(mass, mostKnock));
  if (damage > 0) ReceiveDamage(damage, contact.points.empty() ? Object().Position() : contact.points[0]);
}

void PlayerController::Heal() {
  const int healed = startingHp - healthPoints;
  healthPoints = startingHp;
  if (PlayerDynamicHolder* holder = Holder()) holder->AnimateHpChange(healed);
  hpChanged.Raise(nullptr);
}

void PlayerController::HealAmount(int amount) {
  healthPoints = std::min(startingHp, healthPoints + amount);
  hpChanged.Raise(nullptr);
}

Vec2 PlayerController::GetRandomBodyPartPosition() const {
  const Ref<Collider>& part = allBodyParts[Random::Range(0, static_cast<int>(allBodyParts.size()))];
  return part ? part->Object().Position() : Object().Position();
}

void PlayerController::IgnoreCollisionWith(Collider* other, bool ignore) {
  if (!other) return;
  for (const Ref<Collider>& each : allBodyParts)
    if (each) each->Ignore(*other, ignore);
}

// --- Death

void PlayerController::Die(Vec2 from) {
  if (LevelInfo::Level == 1) AnalyticsEventsManager::TutorialPlayerDied();
  isDead = true;
  canShoot = false;
  ResetShooting();
  PlayerDynamicHolder* holder = Holder();
  if (holder) holder->HideSpeechInstantly();
  const Vec2 fall = holder ? holder->DisableCollider() : Vec2();
  Object().SetParent(nullptr);  // from now on he falls on his own

  if (Figure* figure = GetInChildren<Figure>()) {
    figure->GoLimp();
    for (const char* part : {"head", "chest"}) figure->Part(part)->Get<Body>()->SetVelocity(fall * fallPush);
    if (from != Vec2())
      for (Body* limb : figure->Limbs()) limb->AddImpulse((limb->WorldMassCenter() - from) * deathPush);
  }
  SoundManager::PlayOnce(AudioType::Enemy_Death);
  Invoke(&PlayerController::GetSoul, soulDelay);
  Invoke(&PlayerController::DetachWeapon, Random::Range(0.1, 0.3));
}

void PlayerController::GetSoul() {
  AddressableUtils::Create(Pool::Soul, {.position = bloodSpawnPosition->Position()});
}

void PlayerController::DetachWeapon() {
  if (PlayerWeapon* weapon = HeldWeapon()) weapon->DetachWeapon();
}

// --- Coming back

void PlayerController::ComeBack(const std::array<Weapon*, slots>& weapons, const std::array<int, slots>& ammo,
                                int activeSlot, bool withHalfHp) {
  isRespawned = true;
  GOD_MODE = true;
  halfHp = withHalfHp;
  SetupPetParams();
  for (int i = 0; i < slots; ++i) SetWeapon(i, weapons[i]);
  Ammo = ammo;
  ShowSlot(activeSlot);
  ShowState(State::idle);
  entryState =
      ShootingManager::IsMinigunTypeWeapon(activeWeapon) ? EntryState::reviveMinigun : EntryState::revive;
}

// His landing breaks structures and hits enemies, but not himself.
void PlayerController::SpawnBlast() {
  const Vec2 place = Object().Position();
  if (SceneObject* breaking = AddressableUtils::Create(Pool::Revive_ImpactForce, {.position = place})) {
    breaking->Get<DestructionRadius>()->Setup(landingRadius, ScorchType::Smoke,
                                              DestructionType::Damage_100_Percent);
    breaking->SetActive(true);
  }
  if (SceneObject* killing = AddressableUtils::Create(Pool::KillerRadius, {.position = place})) {
    killing->Get<KillerRadius>()->Setup(landingKillRadius, KillerType::Regular, 0, 1);
    killing->SetActive(true);
  }
  if (CameraController* camera = CameraController::Instance()) camera->ShakeCamera();
}

void PlayerController::ReviveResetWepaonPosition() {
  for (const Ref<PlayerWeapon>& each : playerWeapons)
    if (each) each->Object().SetLocalPosition({});
}

void PlayerController::ReviveCompleted() {
  GetReady();
  Invoke(&PlayerController::DisableGodMode, protection);
}

void PlayerController::DisableGodMode() {
  LevelProgression* level = LevelProgression::Instance();
  if (!level || level->AreCurrentStageEnemiesDead(false)) return;
  GOD_MODE = false;
  if (PlayerDynamicHolder* holder = Holder()) holder->hasDied = false;
}

// --- Limbs

void PlayerBodyPart::OnCreate() { parent = GetInParents<PlayerController>(); }

void PlayerBodyPart::OnContact(const Contact& contact) {
  if (!parent || !contact.other) return;
  const std::string& tag = contact.other->tag;
  if (tag == "Wood" || tag == "Stone" || tag == "Metal") parent->ReceiveKnock(contact);
}

}  // namespace quill
