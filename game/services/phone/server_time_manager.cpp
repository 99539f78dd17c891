#include "game/services/phone/server_time_manager.h"

#include "engine/device/network_time.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"

namespace quill {

COMPONENT(ServerTimeManager);

void ServerTimeManager::NTPServer::Describe(Type<NTPServer>& type) {
  type.Field("Server", &NTPServer::Server);
  type.Field("port", &NTPServer::port);
}

void ServerTimeManager::Describe(Type<ServerTimeManager>& type) {
  type.Field("Servers", &ServerTimeManager::Servers);
  type.Field("UseServerTime", &ServerTimeManager::UseServerTime);
  type.Field("TimeoutTime", &ServerTimeManager::TimeoutTime);
  type.Field("MaxRetriesOnSameServer", &ServerTimeManager::MaxRetriesOnSameServer);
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
