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
constexpr const char *keptTime = "ClockTime", *keptUptime = "ClockUptime", *keptBoot = "ClockBoot";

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
  Storage::SetString(keptBoot, uptime->boot);
  Storage::SetLong(keptUptime, uptime->ticks);
  Storage::SetLong(keptTime, Date::UtcNow().ticks);
}

void ServerTimeManager::GoOnFromLastTime() const {
  const auto uptime = Uptime::Now();
  if (uptime && UseServerTime && uptime->boot == Storage::GetString(keptBoot))
    Time::Synchronize(Storage::GetLong(keptTime) + uptime->ticks - Storage::GetLong(keptUptime));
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
