// Keeps the game's time, so that setting the device's clock wins nothing: it goes on from when the device was
// switched on, by how long it has been on since, asleep or awake. Asks the network for the time until
// somebody answers; from then on that counts.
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
    std::string Server;  // its host; none: the device's stand-in
    int port = 123;
  };
  std::vector<NTPServer> Servers;
  bool UseServerTime = false;
  double TimeoutTime = 5;  // seconds until the next question
  int MaxRetriesOnSameServer = 2;

  // Also the sign that the network answers.
  static bool IsTimeSynced() { return isSynced; }
  static inline Event<bool> OnServerTimeSync;  // after each question

  static void Reset() { isSynced = false; }

  void OnStart() override;
  void OnFrame() override;
  void OnFocus(bool hasFocus) override;
  void OnPause(bool paused) override;

 private:
  void GoOnFromKeptTime() const;
  static void KeepTime();
  Routine SynchronizeDate();

  static inline bool isSynced = false;
};

}  // namespace quill
