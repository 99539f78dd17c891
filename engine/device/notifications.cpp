#include "engine/device/notifications.h"

#include <algorithm>

#include "engine/device/device.h"
#include "engine/time/date.h"

namespace quill::Notifications {

namespace {

std::vector<Notification> planned;
std::vector<Channel> channels;

}  // namespace

void Register(Channel channel) { channels.push_back(std::move(channel)); }

void Schedule(Notification notification, const std::string& channelId) {
  const auto channel = std::ranges::find(channels, channelId, &Channel::id);
  if (channel == channels.end()) return Log::Error("There is no notification channel {}", channelId);
  Log::Info("{}, to be shown at {}: \"{}\" (importance {}{}{}{})", channel->name,
            Date{notification.fireTime}.ToIsoText(), notification.title, ToString(channel->importance),
            channel->lights ? ", lights" : "", channel->vibration ? ", vibration" : "",
            channel->showsBadge ? ", badge" : "");
  planned.push_back(std::move(notification));
}

void CancelAll() { planned.clear(); }
const std::vector<Notification>& Planned() { return planned; }

std::string LastTapped() { return Device::SettingsOf("notifications").value("tapped", ""); }
void ForgetTapped() {
  Json settings = Device::SettingsOf("notifications");
  settings["tapped"] = "";
  Device::ReplaceSettings("notifications", std::move(settings));
}

void AskPermission(std::function<void(Permission)> answer) {
  Device::DeliverAnswer("notifications", [answer = std::move(answer)] {
    const std::string said = Device::SettingsOf("notifications").value("permission", "granted");
    answer(said == "granted"           ? Permission::Granted
           : said == "denied for good" ? Permission::DeniedForGood
                                       : Permission::Denied);
  });
}

void Reset() {
  planned.clear();
  channels.clear();
}

}  // namespace quill::Notifications
