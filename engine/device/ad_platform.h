// The network that fills the game's ad places. The stand-in loads, shows and pays like a real one, and draws
// a plain board in the ad's place. "ads" in device.json tells whether ads load and are watched to the end,
// for all formats or for one:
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

// What the network tells of one format, on any thread. What is left empty is not told.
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

// Ads that fill the screen.
bool IsReady(AdFormat format, std::string_view unitId);
void Load(AdFormat format, const std::string& unitId);
void Show(AdFormat format, const std::string& unitId);
bool CallOff(AdFormat format);  // what has not opened yet won't; false where it has

// Ads beside the game: made once, hidden until shown. Their first ad loads at once.
struct View {
  AdPlace place = AdPlace::BottomCenter;
  double width = 300;  // in the platform's own units, 160 to the inch
  double height = 250;
  Color background{0, 0, 0, 0};
};
void CreateView(AdFormat format, const std::string& unitId, const View& view);
void ShowView(AdFormat format);
void HideView(AdFormat format);
void StartRefresh(AdFormat format);  // from now on a new ad comes now and then

// What is on the screen now.
bool IsShowing(AdFormat format);
const View& ViewOf(AdFormat format);

void Reset();

}  // namespace AdPlatform

}  // namespace quill
