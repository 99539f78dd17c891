#include "game/devtools/debug_manager.h"

#include <algorithm>
#include <string_view>

#include "engine/assets/assets.h"
#include "engine/data/number.h"
#include "engine/device/device.h"
#include "engine/object/fields.h"
#include "engine/object/world.h"
#include "engine/render/screen.h"
#include "engine/time/date.h"
#include "engine/ui/frame.h"
#include "engine/ui/label.h"
#include "game/base/cheats.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/trajectory_display.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/daily_rewards.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/subscriptions_manager.h"
#include "game/screens/rewards/chests_popup.h"
#include "game/services/ads/dummy_ad_providers.h"
#include "game/services/phone/asset_packs_manager.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(DebugManager);

namespace {

std::string OnOff(const char* what, bool on) { return fmt::format("{}{}", what, on ? "ON" : "OFF"); }

constexpr Storage::Flag isVersionFaked{"FakeVersion"};

std::string Yesterday() { return (Date::Now() - std::chrono::days(1)).ToShortText(); }

PlayerProgress& Progress() { return *PlayerProgress::Instance(); }

}  // namespace

const std::vector<DebugManager::Command>& DebugManager::Commands() {
  static const std::vector<Command> commands = {
      {"showDebugBtn", &DebugManager::ShowDebug},
      {"showfpsBtn", &DebugManager::ShowFps},
      {"memoryUsageBtn", &DebugManager::ShowProfiler},
      {"setFPSLimitBtn", &DebugManager::SetFPSLimit},
      {"setFakeVersionCodeBtn", &DebugManager::SetFakeVersionCode},
      {"godmodeBtn", &DebugManager::GodMode},
      {"infAmmoBtn", &DebugManager::InfiniteAmmo},
      {"infSkillsBtn", &DebugManager::InfiniteSkills},
      {"getAmmoBtn", &DebugManager::GetAmmo},
      {"showFullTrajectoryBtn", &DebugManager::ShowFullTrajectory},
      {"completeLevelBtn", &DebugManager::CompleteLevel},
      {"nextStageBtn", &DebugManager::GoToNextStage},
      {"unlockLevelBtn", &DebugManager::UnlockLevel},
      {"unlockTowerLevelBtn", &DebugManager::UnlockTowerLevel},
      {"startABTestLevel", &DebugManager::StartABLevel},
      {"skipTutorialsBtn", &DebugManager::SkipTutorials},
      {"addGoldBtn", &DebugManager::AddGold},
      {"gold0btn", &DebugManager::Gold0},
      {"addGemsBtn", &DebugManager::AddGems},
      {"gems0btn", &DebugManager::Gems0},
      {"unlockItemsBtn", &DebugManager::UnlockItems},
      {"unlockPetsBtn", &DebugManager::UnlockPets},
      {"olderShopBtn", &DebugManager::OpenOlderShop},
      {"olderInventoryBtn", &DebugManager::OpenOlderInventory},
      {"resetDailyBtn", &DebugManager::ResetDailyRewards},
      {"resetVipChestBtn", &DebugManager::ResetVipChest},
      {"resetChestsBtn", &DebugManager::ResetChests},
      {"testS4Sound", &DebugManager::TestS4Sound},
      {"testS5Sound", &DebugManager::TestS5Sound},
      {"respawnSoundManager", &DebugManager::DestroySoundManager},
      {"deleteDLCbtn", &DebugManager::DeleteDLC},
      {"removeDebugBtn", &DebugManager::Remove},
  };
  return commands;
}

void DebugManager::Describe(Type<DebugManager>& type) {
  type.Fields<&DebugManager::debugPanel, &DebugManager::levelNameParent, &DebugManager::fpsParent,
              &DebugManager::profiler, &DebugManager::_editorAdAvailable>();
}

void DebugManager::OnCreate() {
  World::KeepAcrossScenes(Object().Root());
  for (const Command& each : Commands())
    if (SceneObject* control = Control(each.button)) control->Get<Button>()->clicked.Add(this, each.run);
  _editorAdAvailable->SetOn(DummyFullScreenAdProvider::S_CanShowAd);
  _editorAdAvailable->changed.Add(this, [](bool on) { DummyFullScreenAdProvider::S_CanShowAd = on; });
  Write("gameVersionText", "Version: " + Device::GetFacts().versionName);
  ShowFakeVersion();
  CheckAndUpdateLevel();
  ScenesLoader::OnSceneLoaded.Add(this, &DebugManager::CheckAndUpdateLevel);
}

void DebugManager::OnDestroy() { Cheats::Reset(); }

void DebugManager::OnFrame() {
  if (!fpsParent->ActiveSelf()) return;
  rate.Sample();
  Write("fpsParent", fmt::format("FPS:\n{} ({})", rate.PerSecond(), Screen::RefreshRate()));
}

// --- The panel

SceneObject* DebugManager::Control(std::string_view name) const {
  const std::function<SceneObject*(const SceneObject&)> below =
      [&](const SceneObject& above) -> SceneObject* {
    for (SceneObject* each : above.Children()) {
      if (each->name == name) return each;
      if (SceneObject* found = below(*each)) return found;
    }
    return nullptr;
  };
  return below(Object());
}

void DebugManager::Write(std::string_view control, const std::string& text) const {
  Control(control)->GetInChildren<Label>(true)->SetText(text);
}

std::optional<int> DebugManager::Typed(std::string_view input) const {
  return ReadWholeNumber(Control(input)->Get<TextField>()->Text());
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
void DebugManager::Remove() { Object().Root().SetActive(false); }

void DebugManager::SetFPSLimit() {
  const auto limit = Typed("inputFPSLimit");
  if (!limit || *limit <= 0) return;
  Screen::mostPictures = *limit;
  Write("setFPSLimitBtn", fmt::format("FPS Limit: {}", *limit));
}

void DebugManager::SetFakeVersionCode() {
  if (isVersionFaked) {
    isVersionFaked = false;
  } else if (const auto code = Typed("inputFakeVersionCode")) {
    Storage::versionCode = *code;
    isVersionFaked = true;
    Control("inputFakeVersionCode")->Get<TextField>()->SetText("");
  }
  ShowFakeVersion();
}

void DebugManager::ShowFakeVersion() const {
  Write("setFakeVersionCodeBtn",
        isVersionFaked ? fmt::format("Fake Version ON: <color=red>{}</color>", Storage::versionCode.Get())
                       : "Fake Version OFF");
}

void DebugManager::CheckAndUpdateLevel() {
  levelNameParent->SetActive(ScenesLoader::IsInLevel());
  Write("levelNameParent", Played::Now().Address());
}

// --- The postman

void DebugManager::GodMode() {
  Cheats::godMode = !Cheats::godMode;
  Write("godmodeBtn", OnOff("God Mode\n", Cheats::godMode));
}

void DebugManager::InfiniteAmmo() {
  Cheats::infiniteAmmo = !Cheats::infiniteAmmo;
  Write("infAmmoBtn", OnOff("Inf Ammo\n", Cheats::infiniteAmmo));
}

void DebugManager::InfiniteSkills() {
  Cheats::infiniteMana = !Cheats::infiniteMana;
  Write("infSkillsBtn", OnOff("Inf Mana\n", Cheats::infiniteMana));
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

void DebugManager::ShowFullTrajectory() {
  Cheats::wholePath = !Cheats::wholePath;
  if (const PlayerDynamicHolder* holder = PlayerDynamicHolder::Instance())
    holder->trajectory->ShowWholePath(Cheats::wholePath);
  Write("showFullTrajectoryBtn", Cheats::wholePath ? "Aim Assist On" : "Aim Assist Off");
}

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
  const auto level = Typed("inputLevel");
  if (!level) return;
  Ladder::islands.SetWon(*level - 1);
  if (ScenesLoader::CurrentScene == Scene::LevelMap) ScenesLoader::RestartScene(false);
}

void DebugManager::UnlockTowerLevel() {
  const auto level = Typed("inputTowerLevel");
  if (!level) return;
  Ladder::tower.SetWon(*level - 1);
  if (ScenesLoader::CurrentScene == Scene::LevelMap) ScenesLoader::RestartScene(false);
}

// "37" is level 37, 0 the test range. "10123" is variant 10 of level 123, "a12t" one of the tower's level 12.
void DebugManager::StartABLevel() {
  const std::string text = Control("inputABTestLevel")->Get<TextField>()->Text();
  const bool isTower = text.size() >= 3 && text.back() == 't';
  std::optional<int> level = ReadWholeNumber(text);
  if (isTower)
    level = ReadWholeNumber(std::string_view(text).substr(1, 2));
  else if (level && (text.size() == 4 || text.size() == 5))
    level = ReadWholeNumber(std::string_view(text).substr(2));
  if (!level || *level < 0) return;
  ScenesLoader::Play({.kind = isTower ? Played::Kind::Tower : Played::Kind::Island, .number = *level}, true);
}

void DebugManager::SkipTutorials() {
  PlayerProgress::HintOpenShop = true;
  PlayerProgress::HintOpenSkills = true;
  PlayerProgress::HintOpenPets = true;
}

// --- Goods

void DebugManager::AddGold() { Progress().Give({.gold = 10'000}); }
void DebugManager::Gold0() { Progress().Give({.gold = -Progress().Gold()}); }
void DebugManager::AddGems() { Progress().Give({.gems = 1'000}); }
void DebugManager::Gems0() { Progress().Give({.gems = -Progress().Gems()}); }
void DebugManager::ResetDailyRewards() { DailyRewards::lastClaim = Yesterday(); }
void DebugManager::ResetVipChest() { SubscriptionsManager::lastChest = Yesterday(); }
void DebugManager::ResetChests() { ChestsPopup::opened = 0; }

// What no shop sells, to try it on.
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
  Ladder::islands.SetWon(std::max(Ladder::islands.Won(), OpensAfter::Tower()));
  Ladder::tower.SetWon(Ladder::tower.length);
  PlayerProgress::PrincessSaved = true;
}

// --- Sound, packs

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
