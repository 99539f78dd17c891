// Asks for permission to show notifications.
#pragma once

#include <functional>

#include "game/profile/save/storage.h"

namespace quill::PermissionsManager {

constexpr Storage::Flag hasAskedForNotifications{"AskNotif"};
constexpr Storage::Flag notificationsEnabled{"EnablNotfc"};

// True if the device shows the dialog (Android 13, API level 33). On older devices, the game shows its own.
bool DoesDeviceAsk();
// Opens the device's dialog and saves the answer in `notificationsEnabled`. The device asks only once.
void AskForNotificationsPermission(std::function<void()> answered = {});

}  // namespace quill::PermissionsManager
