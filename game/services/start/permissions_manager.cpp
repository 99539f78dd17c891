#include "game/services/start/permissions_manager.h"

#include "engine/device/notifications.h"
#include "game/profile/save/storage.h"

namespace quill {

namespace {

constexpr Storage::Flag hasAsked{"AskNotif"};
constexpr Storage::Flag notificationsEnabled{"EnablNotfc"};

}  // namespace

void PermissionsManager::AskForNotificationsPermission(std::function<void()> granted,
                                                       std::function<void()> denied,
                                                       std::function<void()> deniedForGood) {
  if (hasAsked || Notifications::IsPermitted()) return;
  if (!granted) granted = [] { notificationsEnabled = true; };
  if (!denied) denied = [] { notificationsEnabled = false; };
  if (!deniedForGood) deniedForGood = [] { notificationsEnabled = false; };
  Notifications::AskPermission([=](Notifications::Permission answer) {
    using enum Notifications::Permission;
    hasAsked = true;  // who left without an answer is asked again
    (answer == Granted ? granted : answer == Denied ? denied : deniedForGood)();
  });
}

}  // namespace quill
