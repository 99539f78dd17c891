#include "game/services/start/permissions_manager.h"

#include "engine/device/device.h"
#include "engine/device/notifications.h"

namespace quill {

bool PermissionsManager::DoesDeviceAsk() {
  constexpr int firstThatAsks = 33;
  return Device::GetFacts().apiLevel >= firstThatAsks;
}

void PermissionsManager::AskForNotificationsPermission(std::function<void()> answered) {
  Notifications::AskPermission([answered = std::move(answered)](Notifications::Permission answer) {
    hasAskedForNotifications = true;  // who left without an answer is asked again
    notificationsEnabled = answer == Notifications::Permission::Granted;
    if (answered) answered();
  });
}

}  // namespace quill
