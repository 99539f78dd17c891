// The window or screen. Points are in pixels from the lower left corner, y up. Without a window there is
// still a size, and everything but drawing works.
#pragma once

#include <string>

#include "engine/data/vec2.h"

struct SDL_Window;

namespace quill {
struct Picture;
}

namespace quill::Screen {

struct Options {
  std::string title;
  int width = 1600;
  int height = 900;
  bool fitsDesktop = false;  // uses most of the desktop, keeping the ratio of width to height
  bool hidden = false;       // renders without a visible window or a display
};

bool Open(const Options& options);  // logs an error and returns false when there is no display
void Close();
bool IsOpen();
bool IsHidden();  // frames are collected but not rendered until Capture() is called
SDL_Window* Window();

// The game's area. In a window taller or wider than any supported device, the rest stays empty.
Vec2 Size();
Vec2 Corner();    // the lower left corner of the game's area in the window
double Aspect();  // width divided by height
Rect SafeArea();  // without notches and rounded corners
double Dpi();
int RefreshRate();              // of the display, in frames per second
inline int maxFrameRate = 120;  // frame rate limit; more would only use power

// Opens the on-screen keyboard for a text field at this position, unless the device has a real one.
void OpenKeyboard(const Rect& element);
void CloseKeyboard();

// Renders the scene again and returns the pixels.
Picture Capture();

// For tests and scripted play.
void SetSize(Vec2 size);
void SetSafeArea(const Rect& area);

}  // namespace quill::Screen
