#include "game/screens/rewards/notification_prompt.h"

#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/services/start/permissions_manager.h"

namespace quill {

COMPONENT(NotificationPrompt);

namespace {
constexpr double slideTime = 0.4;
}  // namespace

void NotificationPrompt::Describe(Type<NotificationPrompt>& type) {
  using Prompt = NotificationPrompt;
  type.AddChildReferences<&Prompt::notificationPopupOverlay, &Prompt::notificationPopupContent,
                          &Prompt::allowBtn, &Prompt::dontAllowBtn>();
}

void NotificationPrompt::OnStart() {
  allowBtn->clicked.Add(this, [this] { Answer(true); });
  dontAllowBtn->clicked.Add(this, [this] { Answer(false); });
}

void NotificationPrompt::AskOnce() {
  const auto& settings = RemoteData::NotificationSettings;
  if (!settings || !settings->NotificationsEnabled || PermissionsManager::hasAskedForNotifications) return;
  if (PermissionsManager::DoesDeviceAsk()) return PermissionsManager::AskForNotificationsPermission();
  notificationPopupOverlay->Object().SetActive(true);
  Slide(PositionBelowScreen(), 0, {});
}

void NotificationPrompt::Answer(bool isAllowed) {
  PermissionsManager::hasAskedForNotifications = true;
  PermissionsManager::notificationsEnabled = isAllowed;
  Slide(0, PositionBelowScreen(), [this] { notificationPopupOverlay->Object().SetActive(false); });
}

double NotificationPrompt::PositionBelowScreen() const { return -notificationPopupContent->Size().y; }

void NotificationPrompt::Slide(double from, double to, std::function<void()> atEnd) {
  notificationPopupOverlay->interactable = false;
  Tween::Value(&Object(), from, to, slideTime,
               [this](double y) {
                 notificationPopupContent->SetPosition({0, y});
               })
      .With(from < to ? Ease::OutSine : Ease::InSine)
      .InRealTime()
      .Then([this, atEnd = std::move(atEnd)] {
        notificationPopupOverlay->interactable = true;
        if (atEnd) atEnd();
      });
}

}  // namespace quill
