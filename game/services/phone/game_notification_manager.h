// While the game is away, reminds the player of rewards that wait for him; never at night.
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
  // When each falls due; nothing when there is none to come.
  static std::optional<Date> NextDailyReward();
  static std::optional<Date> NextReturnReward();
  // The first moment from then on at which nobody is woken.
  static Date AwakeTime(Date planned);

  static inline Event<NotificationType> tapped;  // it has just brought the player back
  // That reminder, or the one that opened the game, for whoever answers it; once.
  static std::optional<NotificationType> TakeTapped();
  // The texts are the interface's affair.
  static inline std::function<std::string(std::string_view id, std::string_view english)> translate;

  // For developers: so many seconds from now, if the game has been left by then. One at a time.
  static void TestNotification(NotificationType type, int seconds);

  void OnFocus(bool hasFocus) override;

  void OnStart() override;

 private:
  struct Test {
    NotificationType type;
    Date due;
  };
  static void PlanRewards();
  static void Plan(NotificationType type, const std::optional<Date>& due);
  static void Send(NotificationType type, std::string title, std::string text, Date due);
  static bool HearOfTap();  // each only once

  static inline std::optional<NotificationType> unanswered;
  static inline std::optional<Test> test;
};

}  // namespace quill
