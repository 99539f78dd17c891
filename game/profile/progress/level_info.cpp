#include "game/profile/progress/level_info.h"

#include "engine/object/fields.h"
#include "game/base/open_scene.h"
#include "game/profile/save/storage.h"

namespace quill {

void LevelData::Describe(Type<LevelData>& type) {
  type.Field("name", &LevelData::name);
  type.Field("Id", &LevelData::Id);
  type.Field("LevelName", &LevelData::LevelName);
}

void RemoteLevelData::Describe(Type<RemoteLevelData>& type) {
  type.Field("Levels", &RemoteLevelData::Levels);
}

void RemoteAimingData::Describe(Type<RemoteAimingData>& type) {
  type.Field("Min", &RemoteAimingData::Min);
  type.Field("Max", &RemoteAimingData::Max);
  type.Field("Speed", &RemoteAimingData::Speed);
  type.Field("PointsAmount", &RemoteAimingData::PointsAmount);
  type.Field("DisplayLast", &RemoteAimingData::DisplayLast);
}

void RemoteWeaponData::Describe(Type<RemoteWeaponData>& type) {
  type.Field("FreeProjectiles", &RemoteWeaponData::FreeProjectiles);
  type.Field("WeaponDBIndex", &RemoteWeaponData::WeaponDBIndex);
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
