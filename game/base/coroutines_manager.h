// Runs delayed calls that must outlive the object that started them. The next scene change cancels them.
#pragma once

#include <functional>

#include "engine/object/singleton.h"

namespace quill {

class Button;

class CoroutinesManager final : public Component, public Singleton<CoroutinesManager> {
 public:
  // Disables the button for the given number of seconds.
  static void ReactivateButton(Button& button, double seconds, bool inRealTime);
  static void InvokeRealTime(std::function<void()> action, double seconds);

  void OnCreate() override;
};

}  // namespace quill
