// What the window reports: fingers and mouse, keys, focus, and that the player wants to leave. F11 and
// Alt+Enter switch to the full screen and back.
#pragma once

#include "engine/data/vec2.h"

namespace quill {

// Once before every frame; false when the player closed the window.
bool HandleWindowEvents();

// Nobody sees the game: it stands still, silent, until there is something to handle.
bool IsWindowHidden();
void WaitForWindowEvents();

Vec2 PixelsAt(double x, double y);  // from shares of the window to what Input is told

// As the player left it the last time. The preferences must be open.
void RestoreFullScreen();

}  // namespace quill
