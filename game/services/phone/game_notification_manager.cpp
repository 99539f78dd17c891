#include "game/services/phone/game_notification_manager.h"

#include <array>
#include <filesystem>

#include "engine/device/notifications.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/daily_rewards.h"
#include "game/services/start/permissions_manager.h"
#include "game/services/start/strings.h"

namespace quill {

COMPONENT(GameNotificationManager);

namespace {

using namespace std::chrono_literals;

constexpr const char* channel = "mainQuillfire";
constexpr auto startNightTime = 20h, startMorningTime = 8h;
constexpr auto minimumDelay = 5s;  // no reminders for players who have just left

struct Words {
  const char *titleId, *title, *textId, *text;
};
constexpr std::array words{Words{"DAILYTTLE", Strings::DailyRewardNotificationTitle, "DAILYTEXT",
                                 Strings::DailyRewardNotificationMessage},
                           Words{"RETRNTTLE", Strings::ReturnRewardNotificationTitle, "RETRNTEXT",
                                 Strings::ReturnRewardNotificationMessage}};

std::string FileName(const char* path) { return std::filesystem::path(path).stem(); }

std::string Text(const char* id, const char* english) {
  return GameNotificationManager::translate ? GameNotificationManager::translate(id, english) : english;
}

// The remote configuration writes 18:30 as 1830. Values of 2300 and above mean 23:59.
Date ReminderTime(const Date& day, int timeOnWorkDays, int timeOnWeekends) {
  const bool isWeekend = day.DayOfWeek() == 0 || day.DayOfWeek() == 6;
  const int time = isWeekend ? timeOnWeekends : timeOnWorkDays;
  return time < 2300 ? day.Midnight() + std::chrono::hours(time / 100) + std::chrono::minutes(time % 100)
                     : day.Midnight() + 23h + 59min;
}

}  // namespace

void GameNotificationManager::OnStart() {
  Notifications::Register({channel, "Quillfire Notifications", "Quillfire Notifications"});
  CheckForTap();  // no need to raise `tapped`: the game starts with the main menu
}

void GameNotificationManager::OnFocus(bool hasFocus) {
  Notifications::CancelAll();
  if (hasFocus) {
    if (CheckForTap()) tapped.Raise(*unhandledTap);
    return;
  }
  if (!PermissionsManager::notificationsEnabled) return;
  ScheduleReminders();
  if (test) Send(test->type, "Test notification", "Tap to open the game!", test->due);
}

void GameNotificationManager::TestNotification(NotificationType type, int seconds) {
  test = {type, Date::Now() + std::chrono::seconds(seconds)};
}

void GameNotificationManager::ScheduleReminders() {
  if (!RemoteData::NotificationSettings) return;
  if (RemoteData::NotificationSettings->DailyRewardNotificationEnabled)
    ScheduleReminder(NotificationType::DailyReward, DailyReminderTime());
  if (RemoteData::NotificationSettings->ReturnRewardNotificationEnabled)
    ScheduleReminder(NotificationType::ReturnReward, ReturnReminderTime());
}

// Today's reward, or tomorrow's if today's was claimed. Players who have never claimed one get no reminder.
std::optional<Date> GameNotificationManager::DailyReminderTime() {
  const auto& settings = RemoteData::NotificationSettings;
  const std::string taken = DailyRewards::lastClaim;
  if (!settings || taken.empty()) return std::nullopt;
  const Date now = Date::Now();
  const Date day = taken == now.ToShortText() ? now + std::chrono::days(1) : now;
  const Date due = ReminderTime(day, settings->DailyWorkDayTime, settings->DailyWeekEndTime);
  return due > now ? std::optional(due) : std::nullopt;
}

std::optional<Date> GameNotificationManager::ReturnReminderTime() {
  const auto& settings = RemoteData::NotificationSettings;
  if (!settings || (DailyRewards::hasReceivedReturnReward && !settings->IsReturnRewardRepeatable))
    return std::nullopt;
  const Date now = Date::Now(), day = now + std::chrono::days(settings->ReturnRewardAfterDays);
  const Date due = ReminderTime(day, settings->ReturnWorkDayTime, settings->ReturnWeekEndTime);
  return due > now ? std::optional(due) : std::nullopt;
}

Date GameNotificationManager::PostponeAtNight(Date planned) {
  const Date midnight = planned.Midnight();
  if (planned >= midnight + startNightTime) return midnight + 24h + startMorningTime;
  return std::max(planned, midnight + startMorningTime);
}

void GameNotificationManager::ScheduleReminder(NotificationType type, const std::optional<Date>& due) {
  if (!due) return;
  const Words& mine = words[static_cast<std::size_t>(type)];
  Send(type, Text(mine.titleId, mine.title), Text(mine.textId, mine.text), PostponeAtNight(*due));
}

void GameNotificationManager::Send(NotificationType type, std::string title, std::string text, Date due) {
  if (due < Date::Now() + minimumDelay) return;
  Notifications::Schedule({.title = std::move(title),
                           .text = std::move(text),
                           .fireTime = due.ticks,
                           .smallIcon = "small_icon",
                           .largeIcon = "big_icon",
                           .layout = FileName(Strings::XMLPath),
                           .rightIcon = FileName(Strings::IconPath),
                           .intentData = std::string(ToString(type))},
                          channel);
}

// The device keeps reporting a tap until `ForgetTapped`.
bool GameNotificationManager::CheckForTap() {
  const auto type = FromString<NotificationType>(Notifications::LastTapped());
  if (!type) return false;
  unhandledTap = type;
  Notifications::ForgetTapped();
  return true;
}

std::optional<NotificationType> GameNotificationManager::TakeTappedNotification() {
  CheckForTap();
  return std::exchange(unhandledTap, std::nullopt);
}

}  // namespace quill
