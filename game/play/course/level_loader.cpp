#include "game/play/course/level_loader.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/data/log.h"
#include "engine/object/fields.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_aim.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(LevelLoader);

namespace {

// What a remote record may ask for; beyond, no shot would ever fire, or dots would flood the view.
constexpr float longestPull = 85, fastestPull = 20;
constexpr float highestStart = 0.6f;  // of the longest pull; what is shorter doesn't shoot
constexpr int mostPoints = 100;

RemoteAimingData InBounds(RemoteAimingData data) {
  data.Max = std::clamp(data.Max, 1.0f, longestPull);
  data.Min = std::clamp(data.Min, 0.0f, highestStart * data.Max);
  data.Speed = std::clamp(data.Speed, 0.1f, fastestPull);
  data.PointsAmount = std::clamp(data.PointsAmount, 0, mostPoints);
  return data;
}

}  // namespace

void LevelLoader::Describe(Type<LevelLoader>& type) {
  type.Field("defaultAimData", &LevelLoader::defaultAimData);
  type.Field("defaultLevelData", &LevelLoader::defaultLevelData);
}

void LevelLoader::OnCreate() {
  const std::string name = LevelInfo::Level == 0 ? "0" : NameOf(LevelInfo::Level);
  if (name.empty()) Log::Warning("Missing default level data for current level index");
  LoadLevelWithName(name);
}

std::string LevelLoader::NameOf(int level) const {
  const auto nameIn = [level](const RemoteLevelData& list) {
    const bool has = level > 0 && level <= static_cast<int>(list.Levels.size());
    return has ? list.Levels[level - 1].LevelName : std::string();
  };
  const std::string remote = LevelInfo::levelData ? nameIn(*LevelInfo::levelData) : "";
  return remote.empty() ? nameIn(defaultLevelData) : remote;
}

void LevelLoader::LoadLevelWithName(const std::string& name) {
  currentLevelName = name;
  const std::string address = "Level_" + name;
  if (!name.empty() && Assets::Has(address)) CurrentLevelPrefab = Assets::Instantiate(address);
  if (!CurrentLevelPrefab || !LevelProgression::Instance()) {
    // Without a level, the loading screen would stay for ever.
    Log::Error("There is no level \"{}\"", name);
    BackToLevelMap();
    return;
  }
  LevelProgression::OnceInitialized(*this, &LevelLoader::LoadAimData);
}

void LevelLoader::LoadAimData() {
  PlayerController* player = PlayerDynamicHolder::Player();
  if (!player) return;
  const RemoteAimingData aim = InBounds(LevelInfo::aimData.value_or(defaultAimData));
  player->aim->SetAimData(aim.Min, aim.Max, aim.Speed, aim.PointsAmount, aim.DisplayLast);
}

void LevelLoader::BackToLevelMap() { ScenesLoader::LoadScene(ScenesLoader::Level_Map_Index, true); }
void LevelLoader::RestartLevel() { ScenesLoader::LoadScene(ScenesLoader::CurrentScene, true); }

void LevelLoader::LoadLevel(int level) {
  LevelInfo::Level = level;
  RestartLevel();
}

}  // namespace quill
