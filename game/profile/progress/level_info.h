// The level that is being entered or played. Maps and menus set it before the level's scene loads; it lives
// as long as the game runs and is not saved.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/type.h"
#include "game/profile/progress/grant.h"

namespace quill {

// Records that remote configuration may send, as JSON with these names.
struct LevelData {
  static void Describe(Type<LevelData>& type);
  std::string name;
  int Id = 0;
  std::string LevelName;  // of the level's file
};

struct RemoteLevelData {
  static void Describe(Type<RemoteLevelData>& type);
  std::vector<LevelData> Levels;  // entry k - 1 describes level k
};

struct RemoteAimingData {
  static void Describe(Type<RemoteAimingData>& type);
  float Min = 0;             // shortest pull, and least force
  float Max = 0;             // longest pull, and most force
  float Speed = 0;           // of the pull
  int PointsAmount = 0;      // of the dotted path
  bool DisplayLast = false;  // the last shot's path stays
};

struct RemoteWeaponData {
  static void Describe(Type<RemoteWeaponData>& type);
  bool FreeProjectiles = true;
  int WeaponDBIndex = 3;
};

namespace LevelInfo {

inline constexpr int levelsInSeason = 50;
inline constexpr int seasons = 6;
inline constexpr int towerLevels = 50;
inline constexpr std::string_view towerPrefix = "Tower_";  // of its levels' names

inline int Level = 0;  // from 1; a tower level counts within the tower
inline bool IsTowerLevel = false;
inline float DestroyableCounter = 0;  // seconds; staggers the removal of fragments
inline bool IsTrialLevel = false;     // the player tries a weapon or a skill
inline AnyItem trialItem;             // a weapon or a skill
inline bool TutorialHasShot = false;  // the steered rocket's lesson has had its shot
inline bool OpenAtItem = false;       // the shop opens scrolled to trialItem
inline float shopScrollPosition = 0;  // of its list
inline bool MultitouchEnabled = false;
inline bool StopMultitouchDisabling = false;
inline std::optional<RemoteLevelData> levelData;
inline std::optional<RemoteAimingData> aimData;

// Weapons are tried one at a time, and with no end of shots.
inline Weapon* TriedWeapon() {
  Weapon* const* weapon = IsTrialLevel ? std::get_if<Weapon*>(&trialItem) : nullptr;
  return weapon ? *weapon : nullptr;
}

const RemoteWeaponData& WeaponData();
void SetWeaponData(const std::optional<RemoteWeaponData>& data);  // nothing installs the defaults
void SetDefaultWeaponData();

int LevelsAmount();  // of the list in force

bool HasBoss();  // every tenth does, but in the tower

int Season();  // from 1; the tower and the trials belong to the first

// In seasons 5 and 6 the surroundings bend the path of a shot.
bool IsPlayingS5();
bool IsPlayingS6();

}  // namespace LevelInfo

}  // namespace quill
