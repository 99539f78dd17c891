// The running game as a whole: opened once in a process, closed at its end.
#pragma once

#include <filesystem>

namespace quill::Session {

struct Options {
  std::filesystem::path dataFolder;   // preferences, cloud slots, receipts
  bool speaksSystemLanguage = false;  // else the one that device.json names
};

void Open(const Options& options);
void Close();  // as when the player leaves: everything is stored

// Where the player's data lies when nothing else is asked for.
std::filesystem::path PlayersFolder();

}  // namespace quill::Session
