// The loading screen that covers every change of scene. While it covers, game time stands still.
#pragma once

#include <array>
#include <functional>
#include <vector>

#include "engine/object/hold.h"
#include "engine/object/one.h"
#include "engine/object/type.h"

namespace quill {

class CanvasGroup;

class FadeManager final : public Component, public One<FadeManager> {
 public:
  static void Describe(Type<FadeManager>& type);

  static constexpr double usualTime = 0.075;  // seconds that a new scene takes to appear

  // The callback runs once the screen is covered.
  static void FadeIn(std::function<void()> callback, double time);
  // Waits for whatever was given to Observe, then uncovers the screen.
  static void FadeOut(double time, std::function<void()> onComplete = {});
  // The same a few frames later: a new scene's first ones are long.
  static void FadeOutDelayed(Component& host, double time, std::function<void()> onComplete = {});
  static void Observe(RoutineHandle task);

  static inline Event<> OnFadeIn;
  static inline Event<> OnFadeOut;

  void OnCreate() override;

 private:
  Routine Cover(std::function<void()> callback, double time);
  Routine Uncover(double time, std::function<void()> onComplete);

  Ref<CanvasGroup> loadingScreen;
  std::vector<RoutineHandle> tasks;
  Hold stillness;
  std::array<Hold, 2> adsAside;
};

}  // namespace quill
