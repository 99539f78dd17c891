#include "game/play/player/player_dynamic_holder.h"

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/terrain/terrain.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/base/layer.h"
#include "game/base/open_scene.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/balance.h"
#include "game/play/player/player_aim.h"
#include "game/play/player/player_moves.h"
#include "game/play/view/camera_controller.h"
#include "game/profile/catalogue/game_item.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(PlayerDynamicHolder);

namespace {

constexpr double moveDelay = 1.5;     // seconds from the tap on the button to the postman's jump
constexpr double clearingTime = 0.3;  // seconds in which `destroyer` is active
constexpr double respawnDelay = 0.1;
constexpr double counterTime = 2, counterPop = 0.25;
// Seconds at the start of a level in which mana changes aren't shown. These changes come from mana that has
// regenerated since the last level.
constexpr double manaSilence = 2;
constexpr double speechTime = 1;

}  // namespace

void PlayerDynamicHolder::Describe(Type<PlayerDynamicHolder>& type) {
  type.AddFields<&PlayerDynamicHolder::ActivePlayer, &PlayerDynamicHolder::trajectory,
                 &PlayerDynamicHolder::playerPrefab, &PlayerDynamicHolder::skyRays,
                 &PlayerDynamicHolder::dissolver, &PlayerDynamicHolder::shape, &PlayerDynamicHolder::size,
                 &PlayerDynamicHolder::destroyer, &PlayerDynamicHolder::velocityLimit,
                 &PlayerDynamicHolder::minLevelLimit, &PlayerDynamicHolder::maxLevelLimit,
                 &PlayerDynamicHolder::noAmmoSpeechBox, &PlayerDynamicHolder::projectileImage,
                 &PlayerDynamicHolder::heart>();
}

void PlayerDynamicHolder::OnStart() {
  rb = Get<Body>();
  rb->Freeze(true, false, true);
  GoToPosition(0);
  if (ScenesLoader::IsInLevel()) Invoke(&PlayerDynamicHolder::StartShowingManaChanges, manaSilence);
}

void PlayerDynamicHolder::OnFrame() {
  if (hasDied || !Balance::HasToppled(*rb, {velocityLimit, minLevelLimit, maxLevelLimit})) return;
  KillPlayer();
  // Stays false if the postman is protected from damage: he can still go on to the next stage.
  hasDied = ActivePlayer && ActivePlayer->isDead;
}

void PlayerDynamicHolder::KillPlayer() {
  if (ActivePlayer) ActivePlayer->ReceiveDamage(ActivePlayer->healthPoints, Object().Position());
}

void PlayerDynamicHolder::FreezeRotation() { rb->FreezeRotation(true); }
void PlayerDynamicHolder::UnfreezeRotation() { rb->FreezeRotation(false); }

Vec2 PlayerDynamicHolder::DisableCollider() {
  const Vec2 velocity = rb->Velocity();
  Get<BoxCollider>()->SetEnabled(false);
  rb->Freeze(true, true, true);  // not SetKind(Static): an ending shield would restore the previous kind
  return velocity;
}

// --- To the next stage

void PlayerDynamicHolder::JumpToNextIsland() {
  if (!ActivePlayer) return;
  ActivePlayer->SuspendCombat();
  UnfreezeRotation();
  Invoke(&PlayerDynamicHolder::ChangePosition, moveDelay);
}

void PlayerDynamicHolder::ChangePosition() {
  if (!ActivePlayer) return;
  ActivePlayer->moves->JumpIn();
  GoToPosition(currentPosition + 1);
  LevelEvents::stageEntered.Raise();
  HealGround(0);
  destroyer->SetActive(true);
  Invoke(&PlayerDynamicHolder::DeactivateDestroyer, clearingTime);
  UnfreezeRotation();
}

void PlayerDynamicHolder::DeactivateDestroyer() {
  destroyer->SetActive(false);
  LevelEvents::stageChanged.Raise();
}

void PlayerDynamicHolder::GoToPosition(int stage) {
  currentPosition = stage;
  const LevelProgression* level = LevelProgression::Instance();
  if (!level || stage >= static_cast<int>(level->_stages.size())) return;
  const Stage& goal = level->_stages[stage];
  Object().SetAngle(0);
  Object().SetPosition(goal.FromCamera(goal.playerStand));
  // The postman may have been falling into a crater. If he kept turning, he would topple over on arrival.
  rb->SetVelocity({});
  rb->SetAngularVelocity(0);
}

// --- Revival

bool PlayerDynamicHolder::CanShowRevivePanel() const {
  return ActivePlayer && ActivePlayer->isDead && !respawnInitiated;
}

void PlayerDynamicHolder::RespawnPlayer(bool withHalfHp) {
  if (!ActivePlayer || respawnInitiated) return;
  respawnInitiated = true;
  halfHp = withHalfHp;
  rb->SetKind(BodyType::Dynamic);  // even if a shield still keeps the body static
  rb->Freeze(true, false, true);
  GoToPosition(currentPosition);
  Get<BoxCollider>()->SetEnabled(true);
  HealGround(Random::Range(0.0, 90.0));
  kept = *ActivePlayer->loadout;
  ActivePlayer->Object().Destroy();
  SoundManager::PlayPausable("Revive"_sound);
  Invoke(&PlayerDynamicHolder::SpawnPlayer, respawnDelay);
}

// Restores the ground where the postman lands, in case shots have dug it away.
void PlayerDynamicHolder::HealGround(double angle) {
  Terrain::ApplyStamp(shape, Object().Position(), {size, size}, angle, StampMode::Heal,
                      Layers::Mask(Layer::Ground));
}

void PlayerDynamicHolder::SpawnPlayer() {
  Invoke(&PlayerDynamicHolder::ImpactSound, 0.4);
  Invoke(&PlayerDynamicHolder::ResetDeath, 2);
  const Vec2 stand = Object().Position();
  if (const Camera* camera = Camera::Main())
    Assets::Instantiate(skyRays, {.position = Vec2{stand.x, camera->View().max.y + 2}});
  Assets::Instantiate(dissolver, {.position = stand});

  SceneObject* figure = Assets::Instantiate(playerPrefab, {.position = stand, .parent = &Object()});
  ActivePlayer = figure->Get<PlayerController>();
  ActivePlayer->StartRevived(kept, halfHp);
  hasRespawned = true;
  respawnInitiated = false;
  LevelEvents::respawnPlayer.Raise();
}

void PlayerDynamicHolder::ImpactSound() { SoundManager::PlayPausable("Revive2"_sound); }

// --- Numbers and speech bubble above the postman's head

// Shows the sum of changes that follow each other closely.
void PlayerDynamicHolder::AnimateHpChange(int amount) {
  constexpr double closely = 0.5;
  if (amount == 0) return;
  const bool addsUp =
      floatingHpChange && Time::Now() - lastHpChangeTime < closely && (amount > 0) == (hpChange > 0);
  if (addsUp) floatingHpChange->Destroy();
  hpChange = addsUp ? hpChange + amount : amount;
  lastHpChangeTime = Time::Now();

  floatingHpChange = ShowFloatingNumber(heart, hpChange);
}

void PlayerDynamicHolder::AnimateGoldChange(int amount) {
  ShowFloatingNumber("GoldCounter"_template, amount);
}
void PlayerDynamicHolder::AnimateBasicAmmoChange(int amount) {
  ShowFloatingNumber("AmmoCounter"_template, amount);
}

void PlayerDynamicHolder::StartShowingManaChanges() {
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;
  shownMana = progress->CurrentMana();
  progress->manaChanged.Add(this, &PlayerDynamicHolder::AnimateManaChange);
}

void PlayerDynamicHolder::AnimateManaChange(int mana) {
  const int change = mana - std::exchange(shownMana, mana);
  if (change != 0) ShowFloatingNumber("ManaCounter"_template, change);
}

SceneObject* PlayerDynamicHolder::ShowFloatingNumber(const TemplateName& kind, int change) const {
  SceneObject* counter = Assets::Instantiate(kind, {.parent = noAmmoSpeechBox->Parent()});
  if (!counter) return nullptr;
  counter->GetInChildren<Label>()->SetText(fmt::format("{:+}", change));
  const Vec2 goal = counter->Position() + Vec2{Random::cosmetic.Range(-2.0, 2.0), 4};
  Tween::Move(*counter, goal, counterTime).With(Ease::OutQuad);
  Tween::Fade(*counter->Get<CanvasGroup>(), 0, counterTime).With(Ease::InCubic);
  counter->SetLocalScale({0.3, 0.3});
  Tween::Scale(*counter, {1, 1}, counterPop).With(Ease::OutBack);
  counter->Destroy(counterTime);
  return counter;
}

void PlayerDynamicHolder::ShowNoAmmoSpeech(const Weapon& weapon) {
  if (!ActivePlayer || CameraController::IsCameraMoving()) return;
  projectileImage->Get<Image>()->sprite = Sprites::Find(weapon.projectileImageRef);
  projectileImage->SetLocalScale({-weapon.projectileIconScale, weapon.projectileIconScale});
  projectileImage->SetLocalAngle(weapon.projectileIconTurn);
  if (speechVisible) return;
  speechVisible = true;
  Invoke(&PlayerDynamicHolder::ShowSpeech, 0.1);
  Invoke(&PlayerDynamicHolder::HideSpeech, 0.1 + speechTime);
}

void PlayerDynamicHolder::ShowSpeech() {
  if (ActivePlayer && !ActivePlayer->loadout->HasAmmo()) UIEffects::PanelOpenTransition(*noAmmoSpeechBox);
}

void PlayerDynamicHolder::HideSpeech() {
  speechVisible = false;
  if (noAmmoSpeechBox->ActiveSelf()) UIEffects::PanelCloseTransition(*noAmmoSpeechBox);
}

void PlayerDynamicHolder::HideSpeechInstantly() { noAmmoSpeechBox->SetActive(false); }

}  // namespace quill
