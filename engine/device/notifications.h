// Messages that the device shows while the game is away. The stand-in keeps the plan and writes it to the
// log; a tap on one is told by "notifications": { "tapped": "DailyReward" } in device.json.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/data/names.h"

namespace quill::Notifications {

NAMED_ENUM(Importance, None, Min, Low, Default, High)

// How messages of one kind come to the player's notice, until he wants it otherwise.
struct Channel {
  std::string id, name, description;
  Importance importance = Importance::Default;
  bool lights = true, vibration = true;
  bool showsBadge = true;  // on the game's icon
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
void ForgetTapped();  // it has had its answer, and another one of its kind may come

enum class Permission { Granted, Denied, DeniedForGood };
// Who has answered before is not asked again: his answer comes at once.
void AskPermission(std::function<void(Permission)> answer);

void Reset();

}  // namespace quill::Notifications
