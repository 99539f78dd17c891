#include "game/services/start/permissions_manager.h"

#include "engine/device/device.h"
#include "engine/device/notifications.h"

namespace quill {

bool PermissionsManager::DoesDeviceAsk() {
  constexpr int firstApiLevel = 33;
  return Device::GetFacts().apiLevel >= firstApiLevel;
}

void PermissionsManager::AskForNotificationsPermission(std::function<void()> answered) {
  Notifications::AskPermission([answered = std::move(answered)](Notifications::Permission answer) {
    hasAskedForNotifications = true;  // not set before: a player who quits without answering is asked again
    notificationsEnabled = answer == Notifications::Permission::Granted;
    if (answered) answered();
  });
}

}  // namespace quill
