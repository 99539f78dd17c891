// Shared by all screens: an invisible overlay that blocks input, the cooldown between two rewarded videos,
// and an event at midnight.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/ref_counted_flag.h"
#include "engine/object/singleton.h"
#include "engine/object/type.h"
#include "engine/time/date.h"
#include "engine/ui/label.h"

namespace quill {

class UIManager final : public Component, public Singleton<UIManager> {
 public:
  static void Describe(Type<UIManager>& type);

  // Blocks input for some seconds of `Time::ClampedRealNow`, also while the game is paused. The default time
  // prevents double taps. Does nothing if the scene has no UIManager.
  static void DisableUI(double seconds = 0.3);
  [[nodiscard]] static ScopedHold BlockInput();  // blocks input while the ScopedHold exists
  // For windows that open by themselves: blocks input until they have been visible for a second, so that a
  // tap meant for something else doesn't press their buttons.
  static void BlockEarlyTaps();

  // --- Cooldown of two minutes after each rewarded video.
  static void ActivateAdTimers();
  static bool IsTimerActive();
  // Call it every frame with the labels that show the countdown.
  static void UpdateTimer(const std::vector<Ref<Label>>& texts);
  static inline Event<> resetTimer;  // raised when the cooldown ends

  // Raised at midnight, so that open screens update daily gifts and prices.
  static inline Event<> newDay;

  void OnCreate() override;
  void OnFrame() override;

 private:
  Routine BlockInputFor(double seconds);
  Routine BlockInputInFirstSecond();

  Ref<SceneObject> disablingOverlay;
  RefCountedFlag inputBlock;
  Date today;
};

}  // namespace quill
