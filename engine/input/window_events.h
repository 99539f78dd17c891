// What the window reports: fingers and mouse, keys, focus, and that the player wants to leave.
#pragma once

namespace quill {

// Once before every frame; false when the player closed the window.
bool HandleWindowEvents();

// Nobody sees the game: it stands still, silent, until there is something to handle.
bool IsWindowHidden();
void WaitForWindowEvents();

}  // namespace quill
