#include "game/play/course/level_loader.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/data/log.h"
#include "engine/render/sprite.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_aim.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/view/season_look.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(LevelLoader);

namespace {

// What a remote record may ask for; beyond, no shot would ever fire, or dots would flood the view.
constexpr float longestPull = 85, fastestPull = 20;
constexpr float highestStart = 0.6f;  // of the longest pull; what is shorter doesn't shoot
constexpr int mostPoints = 100;

constexpr int trialsNumber = 2;  // past all lessons

RemoteAimingData InBounds(RemoteAimingData data) {
  data.Max = std::clamp(data.Max, 1.0f, longestPull);
  data.Min = std::clamp(data.Min, 0.0f, highestStart * data.Max);
  data.Speed = std::clamp(data.Speed, 0.1f, fastestPull);
  data.PointsAmount = std::clamp(data.PointsAmount, 0, mostPoints);
  return data;
}

}  // namespace

void LevelLoader::OnCreate() {
  PutOnSeasonLook(LevelInfo::Season());
  if (!LevelInfo::IsTrialLevel) return LoadLevelWithName(NameOf(LevelInfo::Level));
  LevelInfo::Level = trialsNumber;
  LevelInfo::TutorialHasShot = false;
  LoadLevelWithName(ItemOf(LevelInfo::trialItem).trialLevel);
}

void LevelLoader::OnDestroy() { PutOnSeasonLook(1); }

// Remote lists may put another level in its place, but no other room into the tower.
std::string LevelLoader::NameOf(int level) {
  if (LevelInfo::IsTowerLevel) return std::string(LevelInfo::towerPrefix) + std::to_string(level);
  if (level > 0 && LevelInfo::levelData && level <= static_cast<int>(LevelInfo::levelData->Levels.size()))
    if (const std::string& name = LevelInfo::levelData->Levels[level - 1].LevelName; !name.empty())
      return name;
  return std::to_string(level);
}

bool LevelLoader::HasLevel(int level) { return level > 0 && Assets::Has("Level_" + NameOf(level)); }

bool LevelLoader::HasTrial(const AnyItem& item) {
  const std::string& name = ItemOf(item).trialLevel;
  return !name.empty() && Assets::Has("Level_" + name);
}

void LevelLoader::LoadLevelWithName(const std::string& name) {
  currentLevelName = name;
  const std::string address = "Level_" + name;
  if (Assets::Has(address)) CurrentLevelPrefab = Assets::Instantiate(address);
  if (!CurrentLevelPrefab || !LevelProgression::Instance()) {
    // Without a level, the loading screen would stay for ever.
    Log::Error("There is no level \"{}\"", name);
    BackToLevelMap();
    return;
  }
  Sprites::Prepare(*CurrentLevelPrefab);  // a boss of the last stage, for one
  LevelProgression::OnceInitialized(*this, &LevelLoader::LoadAimData);
  LevelEvents::respawnPlayer.Add(this, &LevelLoader::LoadAimData);
}

void LevelLoader::LoadAimData() {
  PlayerController* player = PlayerDynamicHolder::Player();
  if (!player) return;
  const RemoteAimingData aim = InBounds(LevelInfo::aimData.value_or(defaultAimData));
  player->aim->SetAimData(aim.Min, aim.Max, aim.Speed, aim.PointsAmount, aim.DisplayLast);
}

void LevelLoader::BackToLevelMap() { ScenesLoader::LoadScene(ScenesLoader::Level_Map_Index, true); }
void LevelLoader::BackToShop() {
  LevelInfo::OpenAtItem = true;
  ScenesLoader::LoadScene(ScenesLoader::Shop_Scene_Index, true);
}

void LevelLoader::RestartLevel() { ScenesLoader::LoadScene(ScenesLoader::CurrentScene, true); }

void LevelLoader::LoadLevel(int level) {
  LevelInfo::Level = level;
  RestartLevel();
}

}  // namespace quill
