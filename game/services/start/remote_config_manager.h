// Takes the remote values over into RemoteData. They count until the tutorial has first begun;
// from then on the player keeps the settings of that day, which the save remembers.
#pragma once

#include <string>
#include <string_view>

#include "engine/object/event.h"
#include "game/services/start/service_component.h"

namespace quill {

class RemoteConfigManager final : public ServiceComponent {
 public:
  static bool IsFirstGameStart();
  static bool SettingsLoaded();

  // The fetched value, else the one of an earlier run; empty, false or 0 where there is none.
  static std::string GetString(std::string_view key);
  static bool GetBool(std::string_view key);
  static int GetInt(std::string_view key);

  static void SetDefaultRCData();    // fills all records, once
  static void ResetDefaultRCData();  // and again, after another save took the place of this one
  // The ads look once more: these two follow the save.
  static void FetchAppOpenConfig();
  static void FetchMrecAdConfig();

  void FetchCompleteHandle(bool success) override;

  static void Reset();  // as at the start of the program
};

}  // namespace quill
