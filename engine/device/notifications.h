// Local notifications, shown while the game isn't running. They are simulated, i.e. only listed and logged.
// "notifications": { "tapped": "DailyReward" } in device.json simulates that the player tapped one.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/data/names.h"

namespace quill::Notifications {

NAMED_ENUM(Importance, None, Min, Low, Default, High)

// How notifications of one kind appear by default. The player can change it in the device's settings.
struct Channel {
  std::string id, name, description;
  Importance importance = Importance::Default;
  bool lights = true, vibration = true;
  bool showsBadge = true;  // a badge on the game's icon
};

struct Notification {
  std::string title, text;
  std::int64_t fireTime = 0;  // local time in ticks; see `Time::LocalTicks`
  std::string smallIcon, largeIcon, layout, rightIcon;
  std::string intentData;  // returned by `LastTapped` when the player taps the notification
};

void Register(Channel channel);
void Schedule(Notification notification, const std::string& channelId);
void CancelAll();
const std::vector<Notification>& Planned();

// The `intentData` of the notification that launched the game; empty if there was none.
std::string LastTapped();
void ForgetTapped();  // call it once the tap is handled, so that the next one counts as new

enum class Permission { Granted, Denied, DeniedForGood };
// The device asks only once; after that, `answer` gets the player's earlier decision at once.
void AskPermission(std::function<void(Permission)> answer);

void Reset();

}  // namespace quill::Notifications
