// The player's account with the device's maker: signing in, saves in the cloud, achievements. The stand-in
// keeps its slots as files; see "account" in device.json: { "signIn": "works", "start": "fails" }, and
// "folder" where several devices play with one account. By default nobody signs in.
#pragma once

#include <functional>
#include <optional>
#include <string>

namespace quill::GameServices {

// Once a run, before anything else. What happens in one environment ("production") is unknown in the others.
void Start(const std::string& environment, std::function<void(std::optional<std::string> error)> done);

// Interactive: the player asked for it, and may be asked back.
void SignIn(bool interactive, std::function<void(bool success)> done);
void SignOut();
bool IsSignedIn();

struct Slot {
  std::string bytes;
  std::string description;
  double playedSeconds = 0;
};

// A slot that was never written opens empty. Nothing: it could not be read.
void ReadSlot(const std::string& name, std::function<void(std::optional<Slot>)> done);
void WriteSlot(const std::string& name, Slot slot, std::function<void(bool success)> done);

void ReportAchievement(const std::string& id, double percent, std::function<void(bool success)> done);

void Reset();

}  // namespace quill::GameServices
