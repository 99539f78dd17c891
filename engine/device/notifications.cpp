#include "engine/device/notifications.h"

#include "engine/device/device.h"

namespace quill::Notifications {

namespace {

std::vector<Notification> planned;
std::vector<std::string> channels;

}  // namespace

void Register(Channel channel) { channels.push_back(std::move(channel.id)); }

void Schedule(Notification notification, const std::string& channelId) {
  if (std::find(channels.begin(), channels.end(), channelId) == channels.end())
    return Log::Error("There is no notification channel {}", channelId);
  planned.push_back(std::move(notification));
}

void CancelAll() { planned.clear(); }
const std::vector<Notification>& Planned() { return planned; }

std::string LastTapped() { return Device::ScriptOf("notifications").value("tapped", ""); }

void AskPermission(std::function<void(Permission)> answer) {
  Device::Answer("notifications", [answer = std::move(answer)] {
    const std::string said = Device::ScriptOf("notifications").value("permission", "granted");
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
