// Downloads the seasons that aren't installed with the game. Popups listen to the events to show the
// progress.
#pragma once

#include <array>
#include <functional>
#include <string>

#include "engine/device/asset_packs.h"
#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/time/routine.h"
#include "game/services/start/strings.h"

namespace quill {

class AssetPacksManager final : public Component {
 public:
  static constexpr std::array packs{"Season_2_Pack", "Season_3_Pack", Strings::Season_4_AssetPack,
                                    Strings::Season_5_AssetPack, "Season_6_Pack"};

  static std::string PackOfSeason(int season);
  static bool IsSeasonInstalled(int season);
  // Downloads the pack if necessary. Calls `callback` once it is available.
  static void GetOnDemandAsset(const std::string& pack, std::function<void()> callback);
  static void CancelDownload();
  static bool AssetPackExists(const std::string& pack) { return !AssetPacks::Location(pack).empty(); }
  static void RemoveAssetPacks();

  enum class Problem { TimedOut, NoNetwork, NoSpace, Other };
  static inline Event<const std::string&> started;
  static inline Event<const AssetPacks::Progress&> progressed;
  static inline Event<> ended;                                 // successfully or not
  static inline Event<Problem, std::function<void()>> failed;  // passes a function that tries again

  void OnStart() override;

 private:
  static Routine Fetch(std::string pack, std::function<void()> callback);

  static inline int latestDownload = 0;  // incremented to stop the routines of earlier downloads
};

}  // namespace quill
