#include "game/profile/progress/player_progress.h"

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/base/open_scene.h"
#include "game/profile/catalogue/data_assets.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/migration_manager.h"
#include "game/profile/progress/openings.h"

namespace quill {

COMPONENT(PlayerProgress);

namespace {

constexpr float longestUnsavedTime = 10;

std::string BoughtKey(PurchaseType pack) { return "Is" + std::string(ToString(pack)) + "Bought"; }

// The first key has no number because it dates from a version with only two seasons.
const char* StorageKeyOfSeasonHint(int season) {
  static constexpr const char* keys[] = {"HintNextSeason", "HintNextSeason3", "HintNextSeason4",
                                         "HintNextSeason5", "HintNextSeason6"};
  return season >= 2 && season <= 6 ? keys[season - 2] : nullptr;
}

}  // namespace

void PlayerProgress::Describe(Type<PlayerProgress>& type) {
  type.AddFields<&PlayerProgress::initialMaxMana, &PlayerProgress::manaRechargeTime>();
}

void PlayerProgress::InitManager() {
  rewardsManager = ReadRewards();
  weaponsManager = WeaponsManager(ReadTable<Weapon>("weapons"));
  armorsManager = ArmorsManager(ReadTable<Armor>("armours"));
  skillsManager = SkillManager(ReadTable<Skill>("skills"));
  petsManager = PetsManager(ReadTable<Pet>("pets"));
  levelsDatabase.towerLevels = ReadTable<TowerLevel>("tower_levels");
  ListAllItems();
  Initialize();
  ScenesLoader::OnSceneStartChange.Add(this, &PlayerProgress::Initialize);
  Storage::BeforeSave.Add(this, [this] { SaveTotalPlayTime(0); });
  // The game doesn't wait for the remote configuration, so apply it whenever it arrives.
  RemoteData::OnFetchComplete.Add(this, &PlayerProgress::InitializeShopOverridesAndItems);
}

void PlayerProgress::Initialize() {
  Storage::Init();
  MigrationManager::PerformMigration();
  SaveTotalPlayTime(0);
  InitializeShopOverridesAndItems();
}

void PlayerProgress::ReInitialize() {
  SaveTotalPlayTime(60);
  Initialize();
}

// Early versions saved some packs under other keys.
bool PlayerProgress::IsBought(PurchaseType pack) {
  const std::string name(ToString(pack));
  return Storage::GetBool(BoughtKey(pack)) || Storage::GetBool(name + "_purchased_cache") ||
         Storage::GetBool("iap_purchased_" + name);
}
void PlayerProgress::SetBought(PurchaseType pack) { Storage::SetBool(BoughtKey(pack), true); }

bool PlayerProgress::GetHintSeason(int season) {
  const char* key = StorageKeyOfSeasonHint(season);
  return key && Storage::GetBool(key);
}
void PlayerProgress::SetHintSeason(int season, bool value) {
  if (const char* key = StorageKeyOfSeasonHint(season)) Storage::SetBool(key, value);
}

bool PlayerProgress::TutorialPassed() { return LevelSeries::islands.HighestWon() > 0; }
bool PlayerProgress::IsShopUnlocked() { return LevelSeries::islands.HighestWon() >= OpensAfter::shop; }
bool PlayerProgress::IsMageRescued() { return LevelSeries::islands.HighestWon() >= OpensAfter::skills; }

std::optional<int> PlayerProgress::CharacterToIntroduce() {
  const auto& tower = RemoteData::PrincessSettings;
  if (!HintOpenShop && IsShopUnlocked()) return 0;
  if (!HintOpenSkills && IsMageRescued()) return 1;
  if (!HintOpenPets && PrincessSaved && !(tower && tower->UnlockPets)) return 2;
  return {};
}

bool PlayerProgress::ArePetsForSale() {
  const auto& tower = RemoteData::PrincessSettings;
  return PrincessSaved ||
         (tower && tower->UnlockPets && LevelSeries::islands.HighestWon() >= OpensAfter::Tower());
}

void PlayerProgress::SaveTotalPlayTime(int addSeconds) {
  totalPlaytime = totalPlaytime + addSeconds + static_cast<int>(currentSessionTime);
  currentSessionTime = 0;
}

int PlayerProgress::GetTotalPlaytime() const {
  return totalPlaytime + (IsInited() ? static_cast<int>(currentSessionTime) : 0);
}

void PlayerProgress::OnFrame() {
  if (!IsInited() || isMinimized) return;  // minimized windows may keep running frames
  if (ScenesLoader::CurrentScene != Scene::InitScene) {
    currentSessionTime += Time::Delta();
    if (currentSessionTime > longestUnsavedTime) SaveTotalPlayTime(0);
  }
  RegenerateMana();
}

}  // namespace quill
