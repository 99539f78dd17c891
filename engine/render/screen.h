// The screen, in pixels; points count from the lower left corner, y up. Without a window it still has a size,
// and everything but drawing works.
#pragma once

#include <string>

#include "engine/data/vec2.h"
#include "engine/render/texture.h"

struct SDL_Window;

namespace quill::Screen {

struct Options {
  std::string title;
  int width = 1600;
  int height = 900;
  bool fitsDesktop = false;  // as large as suits it, in the shape of width and height
  bool hidden = false;       // draws without showing a window or needing a display
};

bool Open(const Options& options);  // false, with a line in the log, when there is nothing to draw on
void Close();
bool IsOpen();
bool IsHidden();  // its frames are prepared but not drawn, until Capture asks for one
SDL_Window* Window();

// A window may be taller or wider than any device that the game is made for; the rest of it stays empty.
Vec2 Size();
Vec2 Corner();    // the game's lower left one, from the window's
double Aspect();  // width by height
Rect SafeArea();  // without notches and rounded corners
double Dpi();
int RefreshRate();              // pictures a second that the display can show
inline int mostPictures = 120;  // a second; more would only cost power

// For typing into an element that lies there. Nothing happens where there are real keys.
void OpenKeyboard(const Rect& element);
void CloseKeyboard();

// What the last frame drew.
Picture Capture();

// For the driver and for tests.
void SetSize(Vec2 size);
void SetSafeArea(const Rect& area);

}  // namespace quill::Screen
