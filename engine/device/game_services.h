// The player's platform account: sign-in, cloud saves and achievements. The service is simulated: cloud saves
// are local files. "account" in device.json configures it, e.g. { "signIn": "works", "start": "fails" }.
// Devices with the same "folder" share one account. By default, signing in fails.
#pragma once

#include <functional>
#include <optional>
#include <string>

namespace quill::GameServices {

// Call once per run, before all other functions. Each environment (such as "production") has its own data.
void Start(const std::string& environment, std::function<void(std::optional<std::string> error)> done);

// `interactive`: the player pressed the button, so the platform may show a dialog.
void SignIn(bool interactive, std::function<void(bool success)> done);
void SignOut();
bool IsSignedIn();

struct Slot {
  std::string bytes;
  std::string description;
  double playedSeconds = 0;
};

// The result is an empty slot if it was never written, and nullopt if it couldn't be read.
void ReadSlot(const std::string& name, std::function<void(std::optional<Slot>)> done);
void WriteSlot(const std::string& name, Slot slot, std::function<void(bool success)> done);

void ReportAchievement(const std::string& id, double percent, std::function<void(bool success)> done);

void Reset();

}  // namespace quill::GameServices
