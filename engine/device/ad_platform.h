// A simulated ad network. It loads, shows and pays like a real one, but the game draws a placeholder for
// each ad. "ads" in device.json sets whether ads load and are watched to the end, for all formats or for a
// single one:
//   { "load": "fails", "lasts": 2, "Rewarded": { "watch": "fails" } }
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/data/color.h"
#include "engine/data/names.h"

namespace quill {

NAMED_ENUM(AdFormat, Rewarded, Interstitial, AppOpen, Banner, MediumRectangle)
enum class AdPlace { BottomCenter, RightCenter };

struct AdInfo {
  std::string network, unitId, format;
  double revenue = 0;  // in US dollars
};

struct AdPrize {
  std::string label;
  int amount = 0;
};

// Callbacks for one ad format, called on any thread. Each of them may be left empty.
struct AdListener {
  std::function<void(const AdInfo&)> loaded;
  std::function<void(const std::string& error)> loadFailed;
  std::function<void(const AdInfo&)> displayed;
  std::function<void(const std::string& error)> displayFailed;
  std::function<void(const AdInfo&)> hidden;
  std::function<void(const AdInfo&)> revenuePaid;
  std::function<void(const AdPrize&)> rewardReceived;
};

namespace AdPlatform {

void SetUserId(std::string id);
void Start(std::function<void(bool success)> finished);
void Listen(AdFormat format, AdListener listener);

// --- Full-screen ads
bool IsReady(AdFormat format, std::string_view unitId);
void Load(AdFormat format, const std::string& unitId);
void Show(AdFormat format, const std::string& unitId);
// Cancels an ad that was requested but isn't on the screen yet. Returns false if the ad is already shown.
bool CancelShow(AdFormat format);

// --- Ads beside the game, such as banners. `CreateView` loads the first ad, `ShowView` shows it.
struct View {
  AdPlace place = AdPlace::BottomCenter;
  double width = 300;  // density-independent pixels, 160 to the inch
  double height = 250;
  Color background{0, 0, 0, 0};
};
void CreateView(AdFormat format, const std::string& unitId, const View& view);
void ShowView(AdFormat format);
void HideView(AdFormat format);
void StartRefresh(AdFormat format);  // loads a new ad every 30 seconds while the view is visible

// Which ads are on the screen now. The game draws a placeholder for each of them.
bool IsShowing(AdFormat format);
const View& ViewOf(AdFormat format);

void Reset();

}  // namespace AdPlatform

}  // namespace quill
