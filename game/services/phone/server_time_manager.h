// Keeps the game's time correct even if the player changes the device's clock. The time is calculated from
// the last known time and the device's uptime, which includes sleep. The device's clock is trusted only after
// the device has restarted. In addition, time servers are asked until one of them answers.
#pragma once

#include <string>
#include <vector>

#include "engine/object/component.h"
#include "engine/time/date.h"
#include "engine/time/routine.h"

namespace quill {

class ServerTimeManager final : public Component {
 public:
  static void Describe(Type<ServerTimeManager>& type);

  struct NTPServer {
    static void Describe(Type<NTPServer>& type);
    std::string Server;  // host name; empty: a simulated server
    int port = 123;
  };
  std::vector<NTPServer> Servers;
  bool UseServerTime = false;
  double TimeoutTime = 5;  // seconds between two requests
  int MaxRetriesOnSameServer = 2;

  // If the time is synchronized, the network is available, too.
  static bool IsTimeSynced() { return isSynced; }
  static inline Event<bool> OnServerTimeSync;  // raised after each request; true if a server has answered

  static void Reset() { isSynced = false; }

  void OnStart() override;
  void OnFrame() override;
  void OnFocus(bool hasFocus) override;
  void OnPause(bool paused) override;

 private:
  void UpdateTimeFromUptime() const;
  static void RememberTimeAndUptime();
  Routine SynchronizeDate();

  static inline bool isSynced = false;
};

}  // namespace quill
