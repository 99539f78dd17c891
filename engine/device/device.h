// The phone that the game believes to run on. Its services are stand-ins that really behave: a store keeps
// receipts, an ad is ready or not. assets/data/device.json tells what they do; by default they answer at
// once.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "engine/data/json.h"

namespace quill::Device {

// What never changes while the game runs.
struct Facts {
  int versionCode = 1;
  std::string versionName = "1.0";
  int apiLevel = 33;
  bool isTablet = false;
  std::string language = "en";  // of the device, not of the game
  std::string language3 = "eng";
  std::string region = "GB";
  std::string timeZone = "UTC";
  std::string advertisingId;
  std::string installReferrer;
};

// The data folder keeps what the services store; without one they forget it.
void Open(const Json& script, const std::filesystem::path& dataFolder);
const Facts& GetFacts();
const std::filesystem::path& DataFolder();

// What the script says of a service: { "start": "fails", "after": 2, "thread": true }.
const Json& ScriptOf(std::string_view service);
void Rewrite(std::string_view service, Json script);  // for tests

// True unless the script has another word for it: Works("store", "purchase") with "purchase": "fails".
bool Works(std::string_view service, std::string_view action);

// Gives an answer as the service's script wants it: at once, "after" some real seconds, and with "thread" on
// another thread. That thread is waited for, so that a run repeats exactly.
void Answer(std::string_view service, std::function<void()> answer);

// A link or a store page; nothing is opened from here, it stands in the log.
void OpenLink(std::string_view address);

void SetKeepAwake(bool on);  // the screen, while the game is on it

}  // namespace quill::Device
