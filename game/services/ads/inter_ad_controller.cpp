#include "game/services/ads/inter_ad_controller.h"

#include "game/base/open_scene.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/level_info.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/store/timed_offers.h"

namespace quill {

namespace {

bool IsAdForced(int level) {
  const auto& forcing = RemoteData::LevelsForcingAds;
  return forcing && std::count(forcing->Levels.begin(), forcing->Levels.end(), level);
}

}  // namespace

bool InterAdController::StatusInterstitialByScene(int currentSceneIndex, int toSceneIndex) {
  using namespace ScenesLoader;
  const PlayerProgress* progress = PlayerProgress::Instance();
  if (currentSceneIndex <= Main_Menu_Index || !progress || progress->CompletedLevels() == 0) return false;

  const int completed = progress->CompletedLevels();
  const bool toMap = toSceneIndex == Level_Map_Index;
  const bool justWon = completed == LevelInfo::Level && currentSceneIndex == Level_Scene_Index && toMap;
  if (justWon && (completed == 1 || completed == 3) && !IsAdForced(completed)) return false;
  if (currentSceneIndex == Shop_Scene_Index && toMap && completed == 3) return false;
  if (toSceneIndex == Shop_Scene_Index || toSceneIndex == Level_Scene_Index ||
      toSceneIndex == World_Map_Index)
    return false;
  return !toMap || !ChestWaitsAfter(Storage::GetInt("LastLevel")) || IsAdForced(LevelInfo::Level);
}

}  // namespace quill
