// Asks the player to allow notifications, in which the duck announces rewards.
#pragma once

#include "engine/object/singleton.h"
#include "engine/ui/button.h"

namespace quill {

class CanvasGroup;

class NotificationPrompt final : public Component, public Singleton<NotificationPrompt> {
 public:
  static void Describe(Type<NotificationPrompt>& type);

  // Asks only once. Devices with a system dialog for this permission show that instead.
  void AskOnce();

  void OnStart() override;

 private:
  void Answer(bool isAllowed);
  double PositionBelowScreen() const;
  void Slide(double from, double to, std::function<void()> atEnd);

  Ref<CanvasGroup> notificationPopupOverlay;
  Ref<UiFrame> notificationPopupContent;
  Ref<Button> allowBtn, dontAllowBtn;
};

}  // namespace quill
