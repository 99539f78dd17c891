#include "game/profile/progress/level_info.h"

#include "engine/object/fields.h"
#include "game/base/open_scene.h"
#include "game/profile/save/storage.h"

namespace quill {

void LevelData::Describe(Type<LevelData>& type) {
  type.Fields<&LevelData::name, &LevelData::Id, &LevelData::LevelName>();
}

void RemoteLevelData::Describe(Type<RemoteLevelData>& type) { type.Fields<&RemoteLevelData::Levels>(); }

void RemoteAimingData::Describe(Type<RemoteAimingData>& type) {
  type.Fields<&RemoteAimingData::Min, &RemoteAimingData::Max, &RemoteAimingData::Speed,
              &RemoteAimingData::PointsAmount, &RemoteAimingData::DisplayLast>();
}

void RemoteWeaponData::Describe(Type<RemoteWeaponData>& type) {
  type.Fields<&RemoteWeaponData::FreeProjectiles, &RemoteWeaponData::WeaponDBIndex>();
}

namespace LevelInfo {

namespace {

RemoteWeaponData weaponData;

bool IsPlayingSeason(int season) {
  return ScenesLoader::IsInLevel() && Level > (season - 1) * levelsInSeason &&
         Level <= season * levelsInSeason;
}

}  // namespace

const RemoteWeaponData& WeaponData() { return weaponData; }

void SetWeaponData(const std::optional<RemoteWeaponData>& data) {
  if (data)
    weaponData = *data;
  else
    SetDefaultWeaponData();
  Storage::SetInt("WeaponDBIndex", weaponData.WeaponDBIndex);
  Storage::SetBool("FreeProjectiles", weaponData.FreeProjectiles);
}

void SetDefaultWeaponData() {
  weaponData = {};
  Storage::SetString("cachedWeaponData", Json{{"FreeProjectiles", weaponData.FreeProjectiles},
                                              {"WeaponDBIndex", weaponData.WeaponDBIndex}}
                                             .dump());
}

int LevelsAmount() {
  return levelData ? static_cast<int>(levelData->Levels.size()) : seasons * levelsInSeason;
}

bool HasBoss() { return !IsTowerLevel && !IsTrialLevel && Level > 0 && Level % 10 == 0; }

int Season() {
  if (IsTowerLevel || IsTrialLevel || Level < 1 || Level > seasons * levelsInSeason) return 1;
  return (Level - 1) / levelsInSeason + 1;
}

bool IsPlayingS5() { return IsPlayingSeason(5); }
bool IsPlayingS6() { return IsPlayingSeason(6); }

}  // namespace LevelInfo

}  // namespace quill
