// The audio device. The game and its tests also run without one, since sources keep time by the game's clock.
#pragma once

namespace quill::Audio {

bool Open();   // when there is no device, logs a warning and returns false; the game then runs silently
void Close();  // call before the program ends
bool IsOpen();

// Silences all sound at once; Resume() continues from the same point.
void Pause();
void Resume();

}  // namespace quill::Audio
