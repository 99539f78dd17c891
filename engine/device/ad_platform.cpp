#include "engine/device/ad_platform.h"

#include <array>

#include "engine/device/device.h"
#include "engine/time/routine.h"

namespace quill::AdPlatform {

namespace {

constexpr double refreshSeconds = 30;

struct Slot {
  AdListener listener;
  std::string unitId;
  bool ready = false;
  bool showing = false;
  bool created = false;
  bool refreshes = false;
  int shows = 0;  // incremented to invalidate callbacks that are still pending for earlier ads
  View view;
};

std::array<Slot, 5> slots;
std::string userId;
int runNumber = 0;  // incremented by `Reset` to invalidate pending callbacks

Slot& At(AdFormat format) { return slots[static_cast<std::size_t>(format)]; }

// Looks the key up under the format's own name first, then in the settings for all formats.
template <class T>
T Setting(AdFormat format, const char* key, T otherwise) {
  const Json& all = Device::SettingsOf("ads");
  const Json own = all.value(std::string(ToString(format)), Json::object());
  return own.value(key, all.value(key, otherwise));
}
bool Works(AdFormat format, const char* action) {
  return Setting<std::string>(format, action, "works") == "works";
}

AdInfo InfoOf(AdFormat format) {
  return {"Stand-in", At(format).unitId, std::string(ToString(format)), 0.01};
}

template <class... Args, class... Given>
void Notify(const std::function<void(Args...)>& call, Given&&... given) {
  if (call) call(std::forward<Given>(given)...);
}

// Delivers the answer at once or later, but not after `Reset` was called.
void DeliverAnswerUnlessReset(std::function<void()> answer) {
  Device::DeliverAnswer("ads", [run = runNumber, answer = std::move(answer)] {
    if (run == runNumber) answer();
  });
}

void LoadAd(AdFormat format) {
  DeliverAnswerUnlessReset([format] {
    Slot& slot = At(format);
    slot.ready = Works(format, "load");
    if (slot.ready)
      Notify(slot.listener.loaded, InfoOf(format));
    else
      Notify(slot.listener.loadFailed, "No fill");
  });
}

void DeliverAnswerUnlessCanceled(AdFormat format, int show, std::function<void()> answer) {
  DeliverAnswerUnlessReset([=, answer = std::move(answer)] {
    if (show == At(format).shows) answer();
  });
}

Routine Play(AdFormat format, int show, int run) {
  const double seconds = Setting(format, "lasts", 0.0);
  if (seconds > 0) co_await RealSeconds(seconds);
  if (run != runNumber) co_return;
  DeliverAnswerUnlessCanceled(format, show, [format] {
    Slot& slot = At(format);
    slot.showing = false;
    if (format == AdFormat::Rewarded && Works(format, "watch"))
      Notify(slot.listener.rewardReceived, AdPrize{"Reward", 1});
    Notify(slot.listener.hidden, InfoOf(format));
  });
}

Routine RefreshRegularly(AdFormat format, int run) {
  while (true) {
    co_await RealSeconds(refreshSeconds);
    if (run != runNumber) co_return;
    if (At(format).showing) LoadAd(format);
  }
}

}  // namespace

void SetUserId(std::string id) { userId = std::move(id); }

void Start(std::function<void(bool success)> finished) {
  DeliverAnswerUnlessReset(
      [finished = std::move(finished)] { finished(Device::SimulatesSuccess("ads", "start")); });
}

void Listen(AdFormat format, AdListener listener) { At(format).listener = std::move(listener); }

bool IsReady(AdFormat format, std::string_view) { return At(format).ready; }

void Load(AdFormat format, const std::string& unitId) {
  At(format).unitId = unitId;
  LoadAd(format);
}

void Show(AdFormat format, const std::string&) {
  Slot& slot = At(format);
  const bool works = slot.ready && Works(format, "show");
  const int show = ++slot.shows;
  slot.ready = false;
  DeliverAnswerUnlessCanceled(format, show, [format, works] {
    Slot& slot = At(format);
    if (!works) return Notify(slot.listener.displayFailed, "The ad cannot be shown");
    slot.showing = true;
    Notify(slot.listener.displayed, InfoOf(format));
    Notify(slot.listener.revenuePaid, InfoOf(format));
  });
  if (works) static_cast<void>(Play(format, show, runNumber));
}

bool CancelShow(AdFormat format) {
  Slot& slot = At(format);
  if (slot.showing) return false;
  ++slot.shows;
  return true;
}

void CreateView(AdFormat format, const std::string& unitId, const View& view) {
  Slot& slot = At(format);
  slot.unitId = unitId;
  slot.view = view;
  slot.created = true;
  LoadAd(format);
}

void ShowView(AdFormat format) {
  Slot& slot = At(format);
  if (!slot.created || slot.showing) return;
  slot.showing = true;
  DeliverAnswerUnlessReset([format] { Notify(At(format).listener.revenuePaid, InfoOf(format)); });
}

void HideView(AdFormat format) { At(format).showing = false; }

void StartRefresh(AdFormat format) {
  if (std::exchange(At(format).refreshes, true)) return;
  static_cast<void>(RefreshRegularly(format, runNumber));
}

bool IsShowing(AdFormat format) { return At(format).showing; }
const View& ViewOf(AdFormat format) { return At(format).view; }

void Reset() {
  slots = {};
  userId.clear();
  ++runNumber;
}

}  // namespace quill::AdPlatform
