#include "game/ui/panels/ui_manager.h"

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/profile/save/storage.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(UIManager);

namespace {

constexpr Storage::Saved<std::int64_t> adTimer{"AdTimer"};
constexpr double coolDown = 120;  // seconds

bool isCounting = false;     // a cooldown is running, and `resetTimer` hasn't been raised for it yet
bool areTextsShown = false;  // the current screen's countdown labels have popped in

// A negative time means that the clock was set back. The cooldown ends then, since it could otherwise last
// for hours.
double SecondsSinceRewardedVideo() {
  const std::int64_t ticks = Time::LocalTicks() - adTimer;
  const double seconds = static_cast<double>(ticks) / Time::ticksPerSecond;
  return seconds < 0 ? coolDown : seconds;
}

void PopIn(Label& text) {
  Localizations::ApplyDefaultFont(text, false);
  text.Object().SetLocalScale({});
  Tween::Scale(text.Object(), {1, 1}, 0.5).InRealTime();
}

}  // namespace

void UIManager::Describe(Type<UIManager>& type) { type.AddFields<&UIManager::disablingOverlay>(); }

void UIManager::OnCreate() {
  resetTimer.Clear();
  areTextsShown = false;
  isCounting = IsTimerActive();
  today = Date::Now().Midnight();
  inputBlock.Changed().Add(this, [this](bool covers) { disablingOverlay->SetActive(covers); });
}

void UIManager::DisableUI(double seconds) {
  if (Instance()) Instance()->Start(&UIManager::BlockInputFor, seconds);
}

ScopedHold UIManager::BlockInput() { return Instance() ? Instance()->inputBlock.Acquire() : ScopedHold(); }

void UIManager::BlockEarlyTaps() {
  if (Instance()) Instance()->Start(&UIManager::BlockInputInFirstSecond);
}

Routine UIManager::BlockInputFor(double seconds) {
  const ScopedHold hold = inputBlock.Acquire();
  co_await Until([end = Time::ClampedRealNow() + seconds] { return Time::ClampedRealNow() >= end; });
}

Routine UIManager::BlockInputInFirstSecond() {
  const ScopedHold hold = inputBlock.Acquire();
  co_await Until([] { return !ScenesLoader::IsLoading(); });
  co_await BlockInputFor(1);
}

bool UIManager::IsTimerActive() { return SecondsSinceRewardedVideo() < coolDown; }

void UIManager::ActivateAdTimers() {
  adTimer = Time::LocalTicks();
  isCounting = true;
  areTextsShown = false;
}

void UIManager::UpdateTimer(const std::vector<Ref<Label>>& texts) {
  if (!isCounting) return;
  const int left = static_cast<int>(coolDown - SecondsSinceRewardedVideo());
  const std::string shown = fmt::format("{:02}:{:02}", left / 60, left % 60);
  for (const Ref<Label>& text : texts) {
    if (!text) continue;
    if (!areTextsShown) PopIn(*text);
    text->SetText(shown);
  }
  areTextsShown = true;
}

void UIManager::OnFrame() {
  if (const Date now = Date::Now().Midnight(); std::exchange(today, now) != now) newDay.Raise();
  if (!isCounting || IsTimerActive()) return;  // the cooldown ends even if no screen shows the countdown
  isCounting = areTextsShown = false;
  resetTimer.Raise();
}

}  // namespace quill
