#include "game/devtools/developer_tools.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/player_dynamic_holder.h"

#include <algorithm>
#include <cctype>

#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"
#include "engine/time/routine.h"
#include "game/profile/progress/level_info.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill::DeveloperTools {

namespace {

Routine EnterOnceUp(std::string level) {
  co_await Until(IsGameUp);
  EnterLevel(level);
}

// Whoever gets there has had all lessons.
void EnterTower(int room) {
  int opensAfter = 0;
  if (!PlayerProgress::Instance()->CanOpenPrincessTower(opensAfter, 1))
    PlayerProgress::Instance()->CheatUnlockLevel(opensAfter);
  LevelInfo::Level = room;
  ScenesLoader::LoadScene(ScenesLoader::Level_Scene_Index, false);
}

}  // namespace

void Open(const std::vector<std::string>& arguments) {
  if (arguments.empty() || arguments[0] != "--developer") return;
  Assets::Instantiate("DebugManager");
  if (arguments.size() > 1) static_cast<void>(EnterOnceUp(arguments[1]));
}

bool IsGameUp() {
  return ScenesLoader::CurrentScene > ScenesLoader::Init_Scene_Index && !ScenesLoader::IsLoading() &&
         Scenes::Current() != "InitScene";
}

void EnterLevel(const std::string& level) {
  LevelInfo::IsTowerLevel = level.starts_with(LevelInfo::towerPrefix);
  if (LevelInfo::IsTowerLevel) return EnterTower(std::stoi(level.substr(LevelInfo::towerPrefix.size())));
  const bool hasNumber = std::ranges::all_of(level, [](unsigned char each) { return std::isdigit(each); });
  constexpr std::size_t replaced = 10;  // whose number a test level takes: no lesson is given there
  LevelInfo::Level = hasNumber ? std::stoi(level) : static_cast<int>(replaced);
  if (!hasNumber) {
    LevelInfo::levelData.emplace().Levels.resize(replaced);
    LevelInfo::levelData->Levels.back().LevelName = level;
  }
  ScenesLoader::LoadScene(ScenesLoader::Level_Scene_Index, false);
}

bool GiveWeapon(const std::string& type) {
  std::vector<Weapon>& all = PlayerProgress::Instance()->weaponsManager.Items;
  const auto weapon =
      std::ranges::find(all, type, [](const Weapon& each) { return ToString(each.weaponType); });
  if (weapon == all.end()) return false;
  PlayerLoadout& loadout = *PlayerDynamicHolder::Player()->loadout;
  std::vector<Weapon*> weapons(loadout.Weapons.begin(), loadout.Weapons.end());
  weapons[loadout.activeWeaponIndex] = &*weapon;
  loadout.ApplyNewWeapon(weapons, true, &*weapon);
  return true;
}

}  // namespace quill::DeveloperTools
