// Asks whether the duck may call the player when a reward is ready.
#pragma once

#include "engine/object/one.h"
#include "engine/ui/button.h"

namespace quill {

class CanvasGroup;

class NotificationPrompt final : public Component, public One<NotificationPrompt> {
 public:
  static void Describe(Type<NotificationPrompt>& type);

  // Once; the device does it where it can.
  void AskOnce();

  void OnStart() override;

 private:
  void Answer(bool isAllowed);
  double BelowTheScreen() const;
  void Slide(double from, double to, std::function<void()> atEnd);

  Ref<CanvasGroup> notificationPopupOverlay;
  Ref<UiFrame> notificationPopupContent;
  Ref<Button> allowBtn, dontAllowBtn;
};

}  // namespace quill
