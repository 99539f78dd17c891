#include "game/services/phone/asset_packs_manager.h"

#include <memory>

#include "engine/assets/assets.h"
#include "engine/time/clock.h"
#include "engine/time/main_thread.h"
#include "game/base/cheats.h"

namespace quill {

COMPONENT(AssetPacksManager);

namespace {

constexpr double downloadTimeout = 20;  // seconds without progress

using Problem = AssetPacksManager::Problem;

Problem ProblemOf(AssetPacks::Error error) {
  return error == AssetPacks::Error::NoNetwork ? Problem::NoNetwork
         : error == AssetPacks::Error::NoSpace ? Problem::NoSpace
                                               : Problem::Other;
}

// Always true for packs that are installed with the game.
bool IsAvailable(const std::string& pack) {
  return !AssetPacks::IsDownloadedLater(pack) || AssetPacksManager::AssetPackExists(pack);
}

}  // namespace

void AssetPacksManager::OnStart() {
  for (const char* pack : packs)
    if (AssetPackExists(pack)) Assets::AddPack(AssetPacks::Location(pack));
}

std::string AssetPacksManager::PackOfSeason(int season) { return fmt::format("Season_{}_Pack", season); }
bool AssetPacksManager::IsSeasonInstalled(int season) { return IsAvailable(PackOfSeason(season)); }

void AssetPacksManager::GetOnDemandAsset(const std::string& pack, std::function<void()> callback) {
  if (IsAvailable(pack)) return callback();
  if (Cheats::fakeInsufficientStorage)
    return failed.Raise(Problem::NoSpace, [pack, callback] { GetOnDemandAsset(pack, callback); });
  static_cast<void>(Fetch(pack, std::move(callback)));
}

Routine AssetPacksManager::Fetch(std::string pack, std::function<void()> callback) {
  struct Watch {
    AssetPacks::Progress progress;
    double lastUpdate = Time::RealNow();
    bool hasAsked = false;
  };
  const auto watch = std::make_shared<Watch>();
  const int number = ++latestDownload;
  started.Raise(pack);
  AssetPacks::Download(pack, [watch](const AssetPacks::Progress& progress) {
    MainThread::Run([watch, progress] {
      watch->progress = progress;
      watch->lastUpdate = Time::RealNow();
    });
  });
  while (!watch->progress.isComplete && watch->progress.error == AssetPacks::Error::None) {
    co_await NextFrame();
    if (number != latestDownload) co_return;
    progressed.Raise(watch->progress);
    if (watch->progress.waitsForWifi && !std::exchange(watch->hasAsked, true)) AssetPacks::AskForMobileData();
    if (Time::RealNow() - watch->lastUpdate > downloadTimeout) break;
  }
  if (watch->progress.isComplete) Assets::AddPack(AssetPacks::Location(pack));
  ended.Raise();
  if (watch->progress.isComplete) {
    callback();
    co_return;
  }
  const bool timedOut = watch->progress.error == AssetPacks::Error::None;
  if (timedOut) AssetPacks::Cancel(pack);
  failed.Raise(timedOut ? Problem::TimedOut : ProblemOf(watch->progress.error),
               [pack, callback] { GetOnDemandAsset(pack, callback); });
}

void AssetPacksManager::CancelDownload() {
  ++latestDownload;
  for (const char* pack : packs) AssetPacks::Cancel(pack);
}

void AssetPacksManager::RemoveAssetPacks() {
  for (const char* pack : packs) AssetPacks::Remove(pack);
}

}  // namespace quill
