// Asks whether the game may send messages to the device.
#pragma once

#include <functional>

#include "game/profile/save/storage.h"

namespace quill::PermissionsManager {

constexpr Storage::Flag hasAskedForNotifications{"AskNotif"};
constexpr Storage::Flag notificationsEnabled{"EnablNotfc"};

// Old devices don't ask the player: the game does.
bool DoesDeviceAsk();
// The device puts the question once and keeps the answer, which then stands in the flag.
void AskForNotificationsPermission(std::function<void()> answered = {});

}  // namespace quill::PermissionsManager
