#include "game/services/phone/server_time_manager.h"

#include "engine/device/network_time.h"
#include "engine/device/uptime.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/profile/save/storage.h"

namespace quill {

COMPONENT(ServerTimeManager);

namespace {

// A moment at which the time was known, and how long the device had then been on.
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
  GoOnFromKeptTime();
  Start(&ServerTimeManager::SynchronizeDate);
}

// Frames don't tell how long a device has slept with the game open.
void ServerTimeManager::OnFrame() { GoOnFromKeptTime(); }
void ServerTimeManager::OnFocus(bool) { GoOnFromKeptTime(); }
void ServerTimeManager::OnPause(bool) { GoOnFromKeptTime(); }

void ServerTimeManager::KeepTime() {
  const auto uptime = Uptime::Now();
  if (!uptime) return;
  keptBoot = uptime->boot;
  keptUptime = uptime->ticks;
  keptTime = Date::UtcNow().ticks;
}

void ServerTimeManager::GoOnFromKeptTime() const {
  const auto uptime = Uptime::Now();
  if (!uptime || !UseServerTime) return;
  if (uptime->boot != keptBoot.Get()) return KeepTime();  // switched off since: its own clock is all there is
  Time::Synchronize(keptTime + uptime->ticks - keptUptime);
}

Routine ServerTimeManager::SynchronizeDate() {
  for (std::size_t question = 0; !isSynced && !Servers.empty(); ++question) {
    const NTPServer& server = Servers[question / std::max(MaxRetriesOnSameServer, 1) % Servers.size()];
    const NetworkTime::Answer time = co_await NetworkTime::Ask(server.Server, server.port);
    isSynced = time.has_value();
    if (time && UseServerTime) {
      Time::Synchronize(*time);
      KeepTime();
    }
    OnServerTimeSync.Raise(isSynced);
    if (!isSynced) co_await Seconds(TimeoutTime);
  }
}

}  // namespace quill
