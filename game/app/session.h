// Starts and ends the game. Each process may call `Open` and `Close` only once.
#pragma once

#include <filesystem>

namespace quill::Session {

struct Options {
  std::filesystem::path dataFolder;   // preferences, cloud saves and receipts
  bool speaksSystemLanguage = false;  // otherwise the language set in device.json
};

void Open(const Options& options);
void Close();  // saves everything, as if the player quit

// The default data folder.
std::filesystem::path PlayersFolder();

}  // namespace quill::Session
