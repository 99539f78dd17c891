#include "game/services/phone/server_time_manager.h"

#include "engine/device/network_time.h"
#include "engine/device/uptime.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/profile/save/storage.h"

namespace quill {

COMPONENT(ServerTimeManager);

namespace {

// The last known time, and the device's uptime at that moment.
constexpr Storage::Saved<std::int64_t> keptTime{"ClockTime"}, keptUptime{"ClockUptime"};
constexpr Storage::Text keptBoot{"ClockBoot"};

}  // namespace

void ServerTimeManager::NTPServer::Describe(Type<NTPServer>& type) {
  type.AddFields<&NTPServer::Server, &NTPServer::port>();
}

void ServerTimeManager::Describe(Type<ServerTimeManager>& type) {
  type.AddFields<&ServerTimeManager::Servers, &ServerTimeManager::UseServerTime,
                 &ServerTimeManager::TimeoutTime, &ServerTimeManager::MaxRetriesOnSameServer>();
}

void ServerTimeManager::OnStart() {
  UpdateTimeFromUptime();
  Start(&ServerTimeManager::SynchronizeDate);
}

// Needed every frame: frame times don't include the time that the device sleeps while the game is open.
void ServerTimeManager::OnFrame() { UpdateTimeFromUptime(); }
void ServerTimeManager::OnFocus(bool) { UpdateTimeFromUptime(); }
void ServerTimeManager::OnPause(bool) { UpdateTimeFromUptime(); }

void ServerTimeManager::RememberTimeAndUptime() {
  const auto uptime = Uptime::Now();
  if (!uptime) return;
  keptBoot = uptime->boot;
  keptUptime = uptime->ticks;
  keptTime = Date::UtcNow().ticks;
}

void ServerTimeManager::UpdateTimeFromUptime() const {
  const auto uptime = Uptime::Now();
  if (!uptime || !UseServerTime) return;
  // The uptime starts anew when the device restarts. Then the game has to trust the device's clock.
  if (uptime->boot != keptBoot.Get()) return RememberTimeAndUptime();
  Time::Synchronize(keptTime + uptime->ticks - keptUptime);
}

Routine ServerTimeManager::SynchronizeDate() {
  for (std::size_t attempt = 0; !isSynced && !Servers.empty(); ++attempt) {
    const NTPServer& server = Servers[attempt / std::max(MaxRetriesOnSameServer, 1) % Servers.size()];
    const NetworkTime::Answer time = co_await NetworkTime::Ask(server.Server, server.port);
    isSynced = time.has_value();
    if (time && UseServerTime) {
      Time::Synchronize(*time);
      RememberTimeAndUptime();
    }
    OnServerTimeSync.Raise(isSynced);
    if (!isSynced) co_await Seconds(TimeoutTime);
  }
}

}  // namespace quill
