// Lets a tap set off a shot in flight. Until it comes, or patience is over, nothing else is fired. Who tries
// such a weapon is taught once: at the right moment time stops and waits for his finger.
#pragma once

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/hold.h"
#include "engine/object/type.h"

namespace quill {

class LevelProgression;

class TapTrigger final : public Component {
 public:
  static void Describe(Type<TapTrigger>& type);
  static bool IsAwaited() { return static_cast<bool>(awaited); }

  double patience = 0;           // seconds; 0: as long as the shot lives
  double timeToActivate = 1.25;  // seconds of flight until the lesson
  Event<> tapped;                // once

  void OnEnable() override;
  void OnLateFrame() override;

 private:
  void LoseHold() { hold.Release(); }
  void StayBehind();
  bool IsTapped() const;
  void Teach();

  static inline Held awaited;
  static inline Ref<LevelProgression> taughtIn;
  Hold hold, standstill;
  double timeAlive = 0;
  double listensFrom = 0;  // game time
  bool owesLesson = false;
  bool isTapped = false;
};

}  // namespace quill
