// Triggers a shot's special action by a tap during its flight. No other shot can be fired until then, or
// until `patience` runs out. When the player tries out such a weapon, a tutorial stops the game once and
// waits for the tap.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/ref_counted_flag.h"
#include "engine/object/type.h"

namespace quill {

class LevelProgression;

class TapTrigger final : public Component {
 public:
  static void Describe(Type<TapTrigger>& type);
  static bool IsTapAwaited() { return static_cast<bool>(tapsAwaited); }

  double patience = 0;           // seconds; 0: as long as the shot exists
  double timeToActivate = 1.25;  // seconds of flight until the tutorial
  Event<> tapped;                // raised once

  void OnEnable() override;
  void OnLateFrame() override;

 private:
  void StopAwaitingTap() { awaitingTap.Release(); }
  void IgnoreFurtherTaps();
  bool IsPlayerTapping() const;
  void StartTutorial();

  static inline RefCountedFlag tapsAwaited;
  static inline Ref<LevelProgression> levelOfTapTutorial;
  ScopedHold awaitingTap, timeStop;
  double timeAlive = 0;
  double listensFrom = 0;  // game time from which taps count
  bool needsTutorial = false;
  bool wasTapped = false;
};

}  // namespace quill
