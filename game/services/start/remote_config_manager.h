// Copies the remote configuration into `RemoteData`. Once a player has started the tutorial, most settings no
// longer change for them: the save keeps the values of that time.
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

  // The fetched value, or else the last one stored on the device. Missing values are empty, false or 0.
  static std::string GetString(std::string_view key);
  static bool GetBool(std::string_view key);
  static int GetInt(std::string_view key);

  static void SetDefaultRCData();    // fills `RemoteData`; only the first call has an effect
  static void ResetDefaultRCData();  // fills `RemoteData` again, after another save was loaded
  // These functions read their settings from the save again. Call them right before the settings are used.
  static void FetchAppOpenConfig();
  static void FetchMrecAdConfig();

  void OnStart() override;
  void FetchCompleteHandle(bool success) override;

  static void Reset();  // resets everything, as if the game had just started
};

}  // namespace quill
