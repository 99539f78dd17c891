// Hosts routines that must outlive whoever started them. They end when the next scene has loaded.
#pragma once

#include <functional>

#include "engine/object/one.h"

namespace quill {

class Button;

class CoroutinesManager final : public Component, public One<CoroutinesManager> {
 public:
  // The button can't be pressed for some time.
  static void ReactivateButton(Button& button, double seconds, bool inRealTime);
  static void InvokeRealTime(std::function<void()> action, double seconds);

  void OnCreate() override;
};

}  // namespace quill
