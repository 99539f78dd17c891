// What all screens share: a veil that swallows touches while something moves, the wait between two videos
// that pay, and midnight.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/hold.h"
#include "engine/object/one.h"
#include "engine/object/type.h"
#include "engine/time/date.h"
#include "engine/ui/label.h"

namespace quill {

class UIManager final : public Component, public One<UIManager> {
 public:
  static void Describe(Type<UIManager>& type);

  // For so many seconds that can be seen, also while the level stands still: usually just long enough that
  // nobody taps twice. Nothing where there is no veil.
  static void DisableUI(double seconds = 0.3);
  [[nodiscard]] static Hold Veil();  // as long as it is held
  // For what comes unasked: whoever still taps for something else chooses nothing that he hasn't seen.
  static void LetItBeSeen();

  // --- After a video has paid out, the next one lets wait for two minutes.
  static void ActivateAdTimers();
  static bool IsTimerActive();
  static void UpdateTimer(const std::vector<Ref<Label>>& texts);  // every frame; the screen's countdowns
  static inline Event<> resetTimer;                               // the wait is over

  // Whoever leaves the game open overnight finds the new day's gifts and prices.
  static inline Event<> newDay;

  void OnCreate() override;
  void OnFrame() override;

 private:
  Routine KeepVeil(double seconds);
  Routine VeilFirstLook();

  Ref<SceneObject> disablingOverlay;
  Held veil;
  Date today;
};

}  // namespace quill
