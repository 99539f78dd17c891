// The phone, as far as the game can see. Its services (store, ads, account) are simulated, but behave like
// real ones: the store keeps receipts, an ad has to load first. assets/data/device.json can make them fail or
// answer late; by default they succeed at once.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "engine/data/json.h"

namespace quill::Device {

// Constant while the game runs.
struct Facts {
  int versionCode = 1;
  std::string versionName = "1.0";
  int apiLevel = 33;
  bool isTablet = false;
  std::string language = "en";  // set on the device, which may differ from the game's language
  std::string language3 = "eng";
  std::string region = "GB";
  std::string timeZone = "UTC";
  std::string advertisingId;
  std::string installReferrer;
};

// `settings` is the content of device.json. The services save their state in `dataFolder`; if it is empty,
// they keep it in memory only.
void Open(const Json& settings, const std::filesystem::path& dataFolder);
const Facts& GetFacts();
const std::filesystem::path& DataFolder();

// The settings of one service in device.json, e.g. { "start": "fails", "after": 2, "thread": true }.
const Json& SettingsOf(std::string_view service);
void ReplaceSettings(std::string_view service, Json settings);

// False if device.json makes the action fail: SimulatesSuccess("store", "purchase") with "purchase": "fails".
bool SimulatesSuccess(std::string_view service, std::string_view action);

// Calls `answer` at once, unless the service's settings delay the call (`after`, in real seconds) or move it
// to another thread (`thread`). The main thread waits for that thread, so that runs are reproducible.
void DeliverAnswer(std::string_view service, std::function<void()> answer);

// Simulates opening a web link or store page: only logs the address.
void OpenLink(std::string_view address);

void SetKeepAwake(bool on);  // prevents the screen from turning off

}  // namespace quill::Device
