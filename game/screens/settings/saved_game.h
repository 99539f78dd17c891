// A save from another device takes the place of this one's.
#pragma once

#include <string>

namespace quill::SavedGame {

void StampVersion();  // of the game that writes it
// False, and nothing has changed, when it can't be read.
bool TakeOver(const std::string& saveText);

}  // namespace quill::SavedGame
