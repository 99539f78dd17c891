// Starts and ends the game. Each process may call `Open` and `Close` only once.
#pragma once

#include <filesystem>

namespace quill::Session {

struct Options {
  std::filesystem::path dataFolder;  // preferences, cloud saves and receipts
  bool usesSystemLanguage = false;   // otherwise the language set in device.json
};

void Open(const Options& options);
void Close();  // ends the game as if the player quit, which saves everything

std::filesystem::path DefaultDataFolder();

}  // namespace quill::Session
