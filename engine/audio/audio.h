// The sound device. Sources keep time by the game's clock with or without it, so tests need none.
#pragma once

namespace quill::Audio {

bool Open();   // false, with a line in the log, when there is no device; the game then plays on silently
void Close();  // before the program ends
bool IsOpen();

// Silent at once, and later on from where it was.
void Pause();
void Resume();

}  // namespace quill::Audio
