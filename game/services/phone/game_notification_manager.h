// Schedules notifications that remind the player of rewards, but never at night.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/data/names.h"
#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/time/date.h"

namespace quill {

NAMED_ENUM(NotificationType, DailyReward, ReturnReward)

class GameNotificationManager final : public Component {
 public:
  // When the next reminders are due; nullopt if there is none.
  static std::optional<Date> DailyReminderTime();
  static std::optional<Date> ReturnReminderTime();
  // Postpones times between 20:00 and 8:00 to the next morning.
  static Date PostponeAtNight(Date planned);

  static inline Event<NotificationType> tapped;  // the player has returned by tapping this notification
  // Returns the tapped notification once, and nullopt after that. The caller has to react to it.
  static std::optional<NotificationType> TakeTappedNotification();
  // Set by the UI, which owns the translations.
  static inline std::function<std::string(std::string_view id, std::string_view english)> translate;

  // For debugging: shows a notification after the given time if the game is in the background. Replaces the
  // previous one.
  static void TestNotification(NotificationType type, int seconds);

  void OnFocus(bool hasFocus) override;

  void OnStart() override;

 private:
  struct Test {
    NotificationType type;
    Date due;
  };
  static void ScheduleReminders();
  static void ScheduleReminder(NotificationType type, const std::optional<Date>& due);
  static void Send(NotificationType type, std::string title, std::string text, Date due);
  static bool CheckForTap();  // true if a notification was tapped since the last call

  static inline std::optional<NotificationType> unhandledTap;
  static inline std::optional<Test> test;
};

}  // namespace quill
