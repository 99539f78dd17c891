#include "game/devtools/developer_tools.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"
#include "engine/time/routine.h"
#include "game/play/player/player_controller.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/openings.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill::DeveloperTools {

namespace {

Routine EnterLevelWhenReady(std::string level) {
  co_await Until(IsGameReady);
  EnterLevel(level);
}

}  // namespace

void Open(const std::vector<std::string>& arguments) {
  if (arguments.empty() || arguments[0] != "--developer") return;
  Assets::Instantiate("DebugManager"_template);
  if (arguments.size() > 1) static_cast<void>(EnterLevelWhenReady(arguments[1]));
}

bool IsGameReady() {
  return ScenesLoader::CurrentScene > Scene::InitScene && !ScenesLoader::IsLoading() &&
         Scenes::Current() != "InitScene";
}

void EnterLevel(const std::string& level) {
  if (const auto scene = FromString<Scene>(level)) return ScenesLoader::LoadScene(*scene, false);
  if (Scenes::Has(level)) return static_cast<void>(Scenes::Load(level));  // for instance Gallery
  const PlayedLevel next = PlayedLevel::FromName(level);
  // Unlock the islands up to the tower, so that no tutorials appear there.
  if (next.IsTower())
    LevelSeries::islands.SetHighestWon(std::max(LevelSeries::islands.HighestWon(), OpensAfter::TowerIn(1)));
  ScenesLoader::Play(next, false);
}

bool GiveWeapon(const std::string& type) {
  Weapon* weapon = PlayerProgress::Instance()->weaponsManager.Find(&Weapon::weaponType, type);
  if (!weapon) return false;
  PlayerLoadout& loadout = *PlayerDynamicHolder::Player()->loadout;
  std::vector<Weapon*> weapons(loadout.Weapons.begin(), loadout.Weapons.end());
  weapons[loadout.activeWeaponIndex] = weapon;
  loadout.ApplyNewWeapon(weapons, true, weapon);
  PlayerProgress::Instance()->weaponEquiped.Raise(weapon, loadout.activeWeaponIndex + 1);  // updates its slot
  return true;
}

}  // namespace quill::DeveloperTools
