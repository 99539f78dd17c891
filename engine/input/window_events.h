// Window events: touches, mouse, keys, focus and closing. F11 and Alt+Enter toggle full screen.
#pragma once

#include "engine/data/vec2.h"

namespace quill {

// Call before every frame. Returns false when the player closes the window.
bool HandleWindowEvents();

// True while the window is minimized or hidden. The game then pauses and only waits for events.
bool IsWindowHidden();
void WaitForWindowEvents();

// Converts fractions of the window (0 to 1) to the pixels that Input::FeedDown() expects.
Vec2 WindowFractionsToPixels(double x, double y);

// Restores the player's last choice. Preferences must be loaded first.
void RestoreFullScreen();

}  // namespace quill
