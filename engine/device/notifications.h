// Messages that the device shows while the game is away. The stand-in keeps the plan; a tap on one is told by
// "notifications": { "tapped": "DailyReward" } in device.json.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace quill::Notifications {

struct Channel {
  std::string id, name, description;
};

struct Notification {
  std::string title, text;
  std::int64_t fireTicks = 0;  // local time
  std::string smallIcon, largeIcon, layout, rightIcon;
  std::string intentData;  // comes back when the player taps it
};

void Register(Channel channel);
void Schedule(Notification notification, const std::string& channelId);
void CancelAll();
const std::vector<Notification>& Planned();

// The intent data of the notification that last opened the game; empty without one.
std::string LastTapped();

enum class Permission { Granted, Denied, DeniedForGood };
// Who has answered before is not asked again: his answer comes at once.
void AskPermission(std::function<void(Permission)> answer);

void Reset();

}  // namespace quill::Notifications
