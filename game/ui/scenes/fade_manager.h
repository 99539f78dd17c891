// The loading screen that covers each change of scene. Game time stands still until it fades out.
#pragma once

#include <array>
#include <functional>
#include <vector>

#include "engine/object/ref_counted_flag.h"
#include "engine/object/singleton.h"
#include "engine/object/type.h"

namespace quill {

class CanvasGroup;

class FadeManager final : public Component, public Singleton<FadeManager> {
 public:
  static void Describe(Type<FadeManager>& type);

  static constexpr double usualTime = 0.075;  // seconds in which new scenes fade the loading screen out

  // Fades the loading screen in, then runs the callback.
  static void FadeIn(std::function<void()> callback, double time);
  // Waits for all routines passed to `Observe` and for missing textures, then fades the loading screen out.
  static void FadeOut(double time, std::function<void()> onComplete = {});
  // Calls `FadeOut` a few frames later, since the first frames of a new scene take long.
  static void FadeOutDelayed(Component& host, double time, std::function<void()> onComplete = {});
  static void Observe(RoutineHandle task);  // `FadeOut` waits for it

  static inline Event<> OnFadeIn;
  static inline Event<> OnFadeOut;

  void OnCreate() override;

 private:
  Routine Cover(std::function<void()> callback, double time);
  Routine UncoverScene(double time, std::function<void()> onComplete);

  Ref<CanvasGroup> loadingScreen;
  std::vector<RoutineHandle> tasks;
  ScopedHold timeStop;
  std::array<ScopedHold, 2> holdsHidingAds;
};

}  // namespace quill
