#include "game/devtools/debug_manager.h"

#include <algorithm>
#include <string_view>

#include "engine/assets/assets.h"
#include "engine/data/number.h"
#include "engine/device/device.h"
#include "engine/input/input.h"
#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/time/date.h"
#include "engine/ui/controls.h"
#include "engine/ui/frame.h"
#include "engine/ui/interface.h"
#include "game/base/cheats.h"
#include "game/devtools/debug_overlay.h"
#include "game/devtools/performance_overlays.h"
#include "game/play/display/skills_ui.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/trajectory_display.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/daily_rewards.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/openings.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/subscriptions_manager.h"
#include "game/screens/offers/free_supply.h"
#include "game/screens/rewards/chests_popup.h"
#include "game/services/ads/dummy_ad_providers.h"
#include "game/services/phone/asset_packs_manager.h"
#include "game/services/phone/game_notification_manager.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(DebugManager);

namespace {

constexpr Storage::Flag isVersionFaked{"FakeVersion"};

bool explodesOnTap = false, logsClicks = false;

std::string Flag(const char* words, bool on) {
  return fmt::format("{}\n{}", words, on ? "<color=yellow>ON</color>" : "OFF");
}

std::string PathOf(const SceneObject& element) {
  return element.Parent() ? PathOf(*element.Parent()) + "/" + element.name : element.name;
}

std::string Yesterday() { return (Date::Now() - std::chrono::days(1)).ToShortText(); }

PlayerProgress& Progress() { return *PlayerProgress::Instance(); }

}  // namespace

struct DebugManager::Command {
  const char* button;
  const char* words;
  void (DebugManager::*run)() = nullptr;
  bool* flag = nullptr;  // toggled before `run` is called
  bool hasTextField = false;
};

struct DebugManager::Column {
  const char* name;
  std::vector<Command> commands;
};

const std::vector<DebugManager::Column>& DebugManager::Columns() {
  using Debug = DebugManager;
  static const std::vector<Column> columns = {
      {"Player",
       {{"godmodeBtn", "God Mode", {}, &Cheats::godMode},
        {"infAmmoBtn", "Inf Ammo", {}, &Cheats::infiniteAmmo},
        {"infSkillsBtn", "Inf Mana", &Debug::FillMana, &Cheats::infiniteMana},
        {"getAmmoBtn", "+10 shots each", &Debug::GetAmmo},
        {"showFullTrajectoryBtn", "Aim Assist", &Debug::ShowFullTrajectory, &Cheats::wholePath},
        {"switchWeaponBtn", "Weapon", &Debug::SwitchWeapon, {}, true},
        {"switchSkillBtn", "Skill", &Debug::SwitchSkill, {}, true},
        {"forceBtn", "Force", &Debug::SetForceMultiplier, {}, true}}},
      {"Levels",
       {{"completeLevelBtn", "Complete level", &Debug::CompleteLevel},
        {"nextStageBtn", "Next stage", &Debug::GoToNextStage},
        {"unlockLevelBtn", "Unlock level", &Debug::UnlockLevel, {}, true},
        {"unlockTowerLevelBtn", "Unlock floor", &Debug::UnlockTowerLevel, {}, true},
        {"startABTestLevel", "Start test level", &Debug::StartABLevel, {}, true},
        {"skipTutorialsBtn", "Skip tutorials", &Debug::SkipTutorials},
        {"olderShopBtn", "Older shop", &Debug::OpenOlderShop},
        {"olderInventoryBtn", "Older inventory", &Debug::OpenOlderInventory}}},
      {"To see",
       {{"lastTrajectoriesBtn", "Last paths stay", {}, &Cheats::showLastTrajectory},
        {"fanDebuggingBtn", "Debug Fans", &Debug::DebugFan, &Cheats::fanDebugging},
        {"gizmosBtn", "Gizmos", &Debug::ActivateGizmos},
        {"explodeBtn", "A tap explodes", {}, &explodesOnTap},
        {"memoryUsageBtn", "Statistics", &Debug::ShowProfiler},
        {"advancedStatsBtn", "… of the engine", {}, &ProfilerDebugger::AdvancedStats},
        {"mouseClicksBtn", "Log what is tapped", {}, &logsClicks},
        {"showfpsBtn", "Show FPS", &Debug::ShowFps}}},
      {"Goods",
       {{"addGoldBtn", "+10000 gold", &Debug::AddGold},
        {"gold0btn", "No gold", &Debug::Gold0},
        {"addGemsBtn", "+1000 gems", &Debug::AddGems},
        {"gems0btn", "No gems", &Debug::Gems0},
        {"add10StarsBtn", "+10 stars", &Debug::Add10Stars},
        {"resetStarsBtn", "No stars", &Debug::ResetStars},
        {"unlockItemsBtn", "Unlock items", &Debug::UnlockItems},
        {"unlockPetsBtn", "Unlock pets", &Debug::UnlockPets}}},
      {"Rewards, ads",
       {{"resetDailyBtn", "Reset daily rewards", &Debug::ResetDailyRewards},
        {"resetVipChestBtn", "Reset VIP chest", &Debug::ResetVipChest},
        {"resetChestsBtn", "Reset chests", &Debug::ResetChests},
        {"switchSupplyRewardBtn", "Next free supply", &Debug::SwitchSupply},
        {"testNotificationsBtn", "Reminder in 15 s", &Debug::TestNotification},
        {"skipAdsBtn", "Skip Ads", {}, &Cheats::skipAds},
        {"_editorAdAvailable", "Skipped ads ready", {}, &DummyFullScreenAdProvider::S_CanShowAd}}},
      {"Application",
       {{"setFPSLimitBtn", "FPS Limit", &Debug::SetFPSLimit, {}, true},
        {"setFakeVersionCodeBtn", "Fake Version OFF", &Debug::SetFakeVersionCode, {}, true},
        {"fakeStoreBtn", "Fake No Storage", {}, &Cheats::fakeInsufficientStorage},
        {"deleteDLCbtn", "Delete season packs", &Debug::DeleteDLC},
        {"testS4Sound", "Sound of season 4", &Debug::TestS4Sound},
        {"testS5Sound", "Sound of season 5", &Debug::TestS5Sound},
        {"respawnSoundManager", "New sound manager", &Debug::DestroySoundManager},
        {"removeDebugBtn", "Remove this panel", &Debug::RemovePanel}}},
  };
  return columns;
}

void DebugManager::Describe(Type<DebugManager>& type) {
  type.AddFields<&DebugManager::testExplosion>();
  type.AddChildReferences<&DebugManager::debugPanel, &DebugManager::levelNameParent, &DebugManager::fpsParent,
                          &DebugManager::profiler>();
  type.SetChildGenerator(&DebugManager::GenerateControls);
}

Json DebugManager::GenerateControls() {
  Json children = {{"debugPanel", {{"base", "DebugPanel"}}}};
  for (const Column& column : Columns()) {
    Json buttons = Json::object();
    for (const Command& each : column.commands)
      buttons[each.button] = {{"base", each.hasTextField ? "DebugRow" : "DebugButton"}};
    children[fmt::format("debugPanel/Columns/{}", column.name)] = {{"base", "DebugColumn"},
                                                                   {"children", std::move(buttons)}};
  }
  return children;
}

void DebugManager::OnCreate() {
  World::KeepAcrossScenes(Object().Root());
  for (const Column& column : Columns()) {
    Write(column.name, column.name);
    for (const Command& each : column.commands) {
      Write(each.button, each.words);
      ShowToggleStateOnButton(each);
      FindControl(each.button)->GetInChildren<Button>(true)->clicked.Add(this, [this, &each] {
        Press(each);
      });
    }
  }
  FindControl("showDebugBtn")->Get<Button>()->clicked.Add(this, &DebugManager::ShowDebug);
  Write("gameVersionText", "Version: " + Device::GetFacts().versionName);
  ShowFakeVersionCode();
  ShowGizmos();
  CheckAndUpdateLevel();
  ScenesLoader::OnSceneLoaded.Add(this, &DebugManager::CheckAndUpdateLevel);
}

void DebugManager::OnDestroy() { Cheats::Reset(); }

void DebugManager::OnFrame() {
  if (logsClicks) DebugMouseClicks();
  if (explodesOnTap && Input::PointerDownInScene())
    Explode(Camera::Main()->ToWorld(Input::PointerPosition()));
  if (!fpsParent->ActiveSelf()) return;
  rate.Sample();
  Write("fpsParent", fmt::format("FPS:\n{} ({})", rate.PerSecond(), Screen::RefreshRate()));
}

// --- The panel

SceneObject* DebugManager::FindControl(std::string_view name) const {
  for (const UiFrame* each : Object().GetAllInChildren<UiFrame>(true))
    if (each->Object().name == name) return &each->Object();
  return nullptr;
}

void DebugManager::Write(std::string_view control, const std::string& text) const {
  FindControl(control)->GetInChildren<Label>(true)->SetText(text);
}

const std::string& DebugManager::TextTypedNextTo(std::string_view button) const {
  return FindControl(button)->GetInChildren<TextField>()->Text();
}

std::optional<int> DebugManager::NumberTypedNextTo(std::string_view button) const {
  return ReadWholeNumber(TextTypedNextTo(button));
}

void DebugManager::Press(const Command& command) {
  if (command.flag) *command.flag = !*command.flag;
  ShowToggleStateOnButton(command);
  if (command.run) (this->*command.run)();
}

void DebugManager::ShowToggleStateOnButton(const Command& command) const {
  if (command.flag) Write(command.button, Flag(command.words, *command.flag));
}

void DebugManager::ShowDebug() {
  debugPanel->SetActive(!debugPanel->ActiveSelf());
  Write("showDebugBtn", debugPanel->ActiveSelf() ? "Hide Debug" : "Show Debug");
}

void DebugManager::ShowFps() {
  fpsParent->SetActive(!fpsParent->ActiveSelf());
  Write("showfpsBtn", fpsParent->ActiveSelf() ? "Hide FPS" : "Show FPS");
}

void DebugManager::ShowProfiler() { profiler->SetActive(!profiler->ActiveSelf()); }
void DebugManager::RemovePanel() { Object().Root().SetActive(false); }

void DebugManager::SetFPSLimit() {
  const auto limit = NumberTypedNextTo("setFPSLimitBtn");
  if (!limit || *limit <= 0) return;
  Screen::maxFrameRate = *limit;
  Write("setFPSLimitBtn", fmt::format("FPS Limit: {}", *limit));
}

void DebugManager::SetFakeVersionCode() {
  if (isVersionFaked) {
    isVersionFaked = false;
  } else if (const auto code = NumberTypedNextTo("setFakeVersionCodeBtn")) {
    Storage::versionCode = *code;
    isVersionFaked = true;
    FindControl("setFakeVersionCodeBtn")->GetInChildren<TextField>()->SetText("");
  }
  ShowFakeVersionCode();
}

void DebugManager::ShowFakeVersionCode() const {
  Write("setFakeVersionCodeBtn",
        isVersionFaked ? fmt::format("Fake Version ON: <color=red>{}</color>", Storage::versionCode.Get())
                       : "Fake Version OFF");
}

void DebugManager::CheckAndUpdateLevel() {
  levelNameParent->SetActive(ScenesLoader::IsInLevel());
  Write("levelNameParent", PlayedLevel::Current().FileName());
}

// --- The postman

void DebugManager::FillMana() {
  if (Cheats::infiniteMana) Progress().SetCurrentMana(Progress().MaxMana());
}

void DebugManager::GetAmmo() {
  PlayerController* player = PlayerDynamicHolder::Player();
  if (!player) return;
  for (Weapon* each : player->loadout->Weapons) {
    if (!each) continue;
    player->loadout->AddAmmo(each, 10);
    LevelEvents::ammoGiven.Raise(each);
  }
}

// Puts the weapon with the given id into the first slot, without saving it.
void DebugManager::SwitchWeapon() {
  const auto id = NumberTypedNextTo("switchWeaponBtn");
  Weapon* weapon = id ? Progress().weaponsManager.Find(&Weapon::id, *id) : nullptr;
  if (weapon) Progress().weaponEquiped.Raise(weapon, 1);
}

void DebugManager::SwitchSkill() {
  const auto id = NumberTypedNextTo("switchSkillBtn");
  const Skill* skill = id ? Progress().skillsManager.Find(&Skill::id, *id) : nullptr;
  SkillsUI* book = World::Find<SkillsUI>();
  if (skill && book) book->CheatGetSkill(*skill);
}

void DebugManager::SetForceMultiplier() {
  Cheats::forceMultiplyer = ReadNumber(TextTypedNextTo("forceBtn")).value_or(1);
  Write("forceBtn", fmt::format("Force × {:.3g}", Cheats::forceMultiplyer));
}

void DebugManager::ShowFullTrajectory() {
  const PlayerDynamicHolder* holder = PlayerDynamicHolder::Instance();
  if (holder && holder->trajectory) holder->trajectory->ShowWholePath(Cheats::wholePath);
}

// Logs each element that the pointer touches while it is held down.
void DebugManager::DebugMouseClicks() {
  const std::vector<Touch>& touches = Input::Touches();
  SceneObject* under = touches.empty() ? nullptr : Interface::ElementAt(touches.front().position);
  if (std::exchange(touched, under) != under && under) Log::Info("Under the finger: {}", PathOf(*under));
}

void DebugManager::ActivateGizmos() {
  DebugOverlay::Show(!DebugOverlay::IsShown());
  ShowGizmos();
}

void DebugManager::ShowGizmos() const { Write("gizmosBtn", Flag("Gizmos", DebugOverlay::IsShown())); }

// The dots that show the effect of fans belong to the debug overlay, so this turns the overlay on.
void DebugManager::DebugFan() {
  if (Cheats::fanDebugging) DebugOverlay::Show(true);
  ShowGizmos();
}

void DebugManager::Explode(Vec2 position) { testExplosion.Burst(position); }

// --- Levels

void DebugManager::CompleteLevel() {
  if (LevelProgression* level = LevelProgression::Instance()) level->Win();
}

void DebugManager::GoToNextStage() {
  LevelProgression* level = LevelProgression::Instance();
  if (!level || level->currentStage >= static_cast<int>(level->_stages.size())) return;
  level->PassStage(level->currentStage);
  ++level->currentStage;
}

void DebugManager::UnlockLevel() {
  const auto level = NumberTypedNextTo("unlockLevelBtn");
  if (!level) return;
  LevelSeries::islands.SetHighestWon(*level - 1);
  if (ScenesLoader::CurrentScene == Scene::LevelMap) ScenesLoader::RestartScene(false);
}

void DebugManager::UnlockTowerLevel() {
  const auto level = NumberTypedNextTo("unlockTowerLevelBtn");
  if (!level) return;
  LevelSeries::tower.SetHighestWon(*level - 1);
  if (ScenesLoader::CurrentScene == Scene::LevelMap) ScenesLoader::RestartScene(false);
}

// "37" starts level 37, and "0" the test range. "10123" starts level 123 and "a12t" level 12 of the tower:
// prefixes for test variants are ignored.
void DebugManager::StartABLevel() {
  const std::string& text = TextTypedNextTo("startABTestLevel");
  const bool isTower = text.size() >= 3 && text.back() == 't';
  std::optional<int> level = ReadWholeNumber(text);
  if (isTower)
    level = ReadWholeNumber(std::string_view(text).substr(1, 2));
  else if (level && (text.size() == 4 || text.size() == 5))
    level = ReadWholeNumber(std::string_view(text).substr(2));
  if (!level || *level < 0) return;
  ScenesLoader::Play(
      {.kind = isTower ? PlayedLevel::Kind::Tower : PlayedLevel::Kind::Island, .number = *level}, true);
}

void DebugManager::SkipTutorials() {
  PlayerProgress::HintOpenShop = true;
  PlayerProgress::HintOpenSkills = true;
  PlayerProgress::HintOpenPets = true;
}

void DebugManager::OpenOlderShop() { ScenesLoader::LoadScene(Scene::OlderShop, false); }
void DebugManager::OpenOlderInventory() { ScenesLoader::LoadScene(Scene::OlderInventory, false); }

// --- Currency and items

void DebugManager::AddGold() { Progress().Give({.gold = 10'000}); }
void DebugManager::Gold0() { Progress().Give({.gold = -Progress().Gold()}); }
void DebugManager::AddGems() { Progress().Give({.gems = 1'000}); }
void DebugManager::Gems0() { Progress().Give({.gems = -Progress().Gems()}); }
void DebugManager::ResetStars() { LevelSeries::islands.ResetStars(); }
void DebugManager::ResetDailyRewards() { DailyRewards::lastClaim = Yesterday(); }
void DebugManager::ResetVipChest() { SubscriptionsManager::lastChest = Yesterday(); }
void DebugManager::ResetChests() { ChestsPopup::opened = 0; }

void DebugManager::TestNotification() {
  constexpr int seconds = 15;
  GameNotificationManager::TestNotification(NotificationType::DailyReward, seconds);
}

void DebugManager::SwitchSupply() {
  if (FreeSupply* tile = World::Find<FreeSupply>(true)) tile->SwitchSupply();
}

// Adds the stars to the first levels that aren't complete, even if the player hasn't won them yet.
void DebugManager::Add10Stars() {
  const LevelSeries& islands = LevelSeries::islands;
  int missing = 10;
  for (int level = 1; level <= islands.length && missing > 0; ++level) {
    const int before = islands.Stars(level), after = std::min(before + missing, starsInLevel);
    islands.Record(level, static_cast<float>(after) / starsInLevel);
    missing -= after - before;
  }
}

// Gives the player all items that aren't for sale.
void DebugManager::UnlockItems() {
  constexpr std::string_view sets[]{"Praetorian",      "Necromancer", "Homemade", "MultiShotGun",
                                    "AnnihilationGun", "OpePunchMan", "FlailGun", "BigLaserGun"};
  PlayerProgress& progress = Progress();
  Grant grant{.equips = true};
  const auto add = [&](auto& database, auto isMeant) {
    for (auto& item : database.Items)
      if (isMeant(item) && !PlayerProgress::Owns(&item)) grant.items.push_back(&item);
  };
  add(progress.weaponsManager, [](const Weapon& each) { return each.isSpecial; });
  add(progress.armorsManager, [&](const Armor& each) { return std::ranges::count(sets, each.armorSet); });
  add(progress.skillsManager, [](const Skill& each) { return each.isSpecial; });
  progress.Give(grant);
  if (ScenesLoader::IsShop()) ScenesLoader::RestartScene(false);
}

void DebugManager::UnlockPets() {
  if (PlayerProgress::PrincessSaved) return;
  LevelSeries::islands.SetHighestWon(std::max(LevelSeries::islands.HighestWon(), OpensAfter::Tower()));
  LevelSeries::tower.SetHighestWon(LevelSeries::tower.length);
  PlayerProgress::PrincessSaved = true;
}

// --- Sound and downloads

void DebugManager::DeleteDLC() { AssetPacksManager::RemoveAssetPacks(); }
void DebugManager::TestS4Sound() { SoundManager::PlayOnce("JellyHit"_sound); }
void DebugManager::TestS5Sound() { SoundManager::PlayOnce("WaterBalloonPop"_sound); }

void DebugManager::DestroySoundManager() {
  SoundManager* old = SoundManager::Instance();
  if (!old) return;
  SceneObject* parent = old->Object().Parent();
  old->Object().DestroyNow();
  if (SceneObject* made = Assets::Instantiate("SoundManager"_template, {.parent = parent}))
    made->Get<SoundManager>()->Init();
}

}  // namespace quill
