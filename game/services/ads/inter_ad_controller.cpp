#include "game/services/ads/inter_ad_controller.h"

#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/openings.h"
#include "game/services/store/timed_offers.h"

namespace quill {

namespace {

bool IsAdAllowedAnywayAfter(int level) {
  const auto& forcing = RemoteData::LevelsForcingAds;
  return forcing && std::ranges::count(forcing->Levels, level);
}

}  // namespace

bool InterAdController::StatusInterstitialByScene(Scene from, Scene to) {
  const int won = LevelSeries::islands.HighestWon(), last = LevelSeries::islands.LastVisited();
  if (from <= Scene::MainMenu || won == 0) return false;

  const bool toMap = to == Scene::LevelMap;
  const bool justWon = won == last && from == Scene::Level && toMap;
  if (justWon && (won == 1 || won == OpensAfter::shop) && !IsAdAllowedAnywayAfter(won)) return false;
  if (from == Scene::Shop && toMap && won == OpensAfter::shop) return false;
  if (to == Scene::Shop || to == Scene::Level || to == Scene::WorldMap) return false;
  return !toMap || !IsChestOfferedAfter(last) || IsAdAllowedAnywayAfter(last);
}

}  // namespace quill
