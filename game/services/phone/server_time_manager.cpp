#include "game/services/phone/server_time_manager.h"

#include "engine/device/network_time.h"
#include "engine/device/uptime.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/profile/save/storage.h"

namespace quill {

COMPONENT(ServerTimeManager);

namespace {

// The time when the player last left, and how long the device had then been on.
constexpr Storage::Saved<std::int64_t> keptTime{"ClockTime"}, keptUptime{"ClockUptime"};
constexpr Storage::Text keptBoot{"ClockBoot"};

}  // namespace

void ServerTimeManager::NTPServer::Describe(Type<NTPServer>& type) {
  type.Fields<&NTPServer::Server, &NTPServer::port>();
}

void ServerTimeManager::Describe(Type<ServerTimeManager>& type) {
  type.Fields<&ServerTimeManager::Servers, &ServerTimeManager::UseServerTime, &ServerTimeManager::TimeoutTime,
              &ServerTimeManager::MaxRetriesOnSameServer>();
}

void ServerTimeManager::OnStart() {
  GoOnFromLastTime();
  KeepTime();
  Start(&ServerTimeManager::SynchronizeDate);
}

void ServerTimeManager::OnFocus(bool hasFocus) { hasFocus ? GoOnFromLastTime() : KeepTime(); }
void ServerTimeManager::OnQuit() { KeepTime(); }

void ServerTimeManager::KeepTime() const {
  const auto uptime = Uptime::Now();
  if (!uptime || !UseServerTime) return;
  keptBoot = uptime->boot;
  keptUptime = uptime->ticks;
  keptTime = Date::UtcNow().ticks;
}

void ServerTimeManager::GoOnFromLastTime() const {
  const auto uptime = Uptime::Now();
  if (uptime && UseServerTime && uptime->boot == keptBoot.Get())
    Time::Synchronize(keptTime + uptime->ticks - keptUptime);
}

Routine ServerTimeManager::SynchronizeDate() {
  for (std::size_t question = 0; !isSynced && !Servers.empty(); ++question) {
    const NTPServer& server = Servers[question / std::max(MaxRetriesOnSameServer, 1) % Servers.size()];
    const NetworkTime::Answer time = co_await NetworkTime::Ask(server.Server, server.port);
    isSynced = time.has_value();
    if (time && UseServerTime) Time::Synchronize(*time);
    OnServerTimeSync.Raise(isSynced);
    if (!isSynced) co_await Seconds(TimeoutTime);
  }
}

}  // namespace quill
