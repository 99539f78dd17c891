// Asks once whether the game may send messages to the device.
#pragma once

#include <functional>

namespace quill::PermissionsManager {

// What is left out switches the game's own notifications on or off.
void AskForNotificationsPermission(std::function<void()> granted = {}, std::function<void()> denied = {},
                                   std::function<void()> deniedForGood = {});

}  // namespace quill::PermissionsManager
