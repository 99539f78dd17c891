#include "engine/input/window_events.h"

#include <SDL2/SDL.h>

#include "engine/audio/audio.h"
#include "engine/device/preferences.h"
#include "engine/input/input.h"
#include "engine/object/world.h"
#include "engine/render/screen.h"

namespace quill {

namespace {

constexpr int mouseFinger = 0;
constexpr int firstRealFinger = 1;
constexpr const char* fullScreenKey = "FullScreen";
bool wasHidden = false;

// The mouse position is in window points, which are larger than pixels on high-resolution screens.
Vec2 MousePixels(double x, double y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(Screen::Window(), &width, &height);
  return WindowFractionsToPixels(x / width, y / height);
}

void HandleButton(const SDL_MouseButtonEvent& event, void (*feed)(int, Vec2)) {
  if (event.which != SDL_TOUCH_MOUSEID && event.button == SDL_BUTTON_LEFT)
    feed(mouseFinger, MousePixels(event.x, event.y));
}

int NumberOf(SDL_FingerID finger) { return firstRealFinger + static_cast<int>(finger % 1000); }

void HandleFinger(const SDL_TouchFingerEvent& event, void (*feed)(int, Vec2)) {
  feed(NumberOf(event.fingerId), WindowFractionsToPixels(event.x, event.y));
}

void HandleWindow(const SDL_WindowEvent& event) {
  const bool hasFocus = event.event == SDL_WINDOWEVENT_FOCUS_GAINED;
  if (hasFocus || event.event == SDL_WINDOWEVENT_FOCUS_LOST) {
    if (!hasFocus) Input::CancelAllTouches();
    World::Broadcast(Hook::Focus, [&](Component& each) { each.OnFocus(hasFocus); });
  }
}

void HandleWheel(const SDL_MouseWheelEvent& event) {
  int x = 0, y = 0;
  SDL_GetMouseState(&x, &y);
  Input::FeedWheel(MousePixels(x, y), event.preciseY != 0 ? event.preciseY : -event.preciseX);
}

bool IsFullScreen() { return SDL_GetWindowFlags(Screen::Window()) & SDL_WINDOW_FULLSCREEN; }

void ToggleFullScreen() {
  SDL_SetWindowFullscreen(Screen::Window(), IsFullScreen() ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
  Preferences::SetInt(fullScreenKey, IsFullScreen());
  Preferences::Flush();
}

void HandleKey(const SDL_KeyboardEvent& event) {
  const SDL_Keysym& key = event.keysym;
  if (key.sym != SDLK_F11 && !(key.sym == SDLK_RETURN && key.mod & KMOD_ALT))
    Input::FeedKey(SDL_GetKeyName(key.sym));
  else if (!event.repeat)
    ToggleFullScreen();
}

void HandleVisibilityChange() {
  if (wasHidden == IsWindowHidden()) return;
  wasHidden = !wasHidden;
  wasHidden ? Audio::Pause() : Audio::Resume();
  World::Broadcast(Hook::Pause, [](Component& each) { each.OnPause(wasHidden); });
}

}  // namespace

bool HandleWindowEvents() {
  for (SDL_Event event; SDL_PollEvent(&event);) {
    switch (event.type) {
      case SDL_QUIT:
        return false;
      case SDL_WINDOWEVENT:
        HandleWindow(event.window);
        break;
      case SDL_MOUSEBUTTONDOWN:
        HandleButton(event.button, Input::FeedDown);
        break;
      case SDL_MOUSEMOTION:
        if (event.motion.which != SDL_TOUCH_MOUSEID && event.motion.state & SDL_BUTTON_LMASK)
          Input::FeedMove(mouseFinger, MousePixels(event.motion.x, event.motion.y));
        break;
      case SDL_MOUSEBUTTONUP:
        HandleButton(event.button, Input::FeedUp);
        break;
      case SDL_MOUSEWHEEL:
        HandleWheel(event.wheel);
        break;
      case SDL_FINGERDOWN:
        HandleFinger(event.tfinger, Input::FeedDown);
        break;
      case SDL_FINGERMOTION:
        HandleFinger(event.tfinger, Input::FeedMove);
        break;
      case SDL_FINGERUP:
        HandleFinger(event.tfinger, Input::FeedUp);
        break;
      case SDL_KEYDOWN:
        HandleKey(event.key);
        break;
      case SDL_TEXTINPUT:
        Input::FeedText(event.text.text);
        break;
    }
  }
  HandleVisibilityChange();
  return true;
}

bool IsWindowHidden() {
  return SDL_GetWindowFlags(Screen::Window()) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
}

Vec2 WindowFractionsToPixels(double x, double y) {
  const Vec2 size = Screen::Size(), corner = Screen::Corner();
  return {x * (size.x + 2 * corner.x) - corner.x, y * (size.y + 2 * corner.y) - corner.y};
}

void WaitForWindowEvents() { SDL_WaitEvent(nullptr); }

void RestoreFullScreen() {
  if (Preferences::GetInt(fullScreenKey) && !IsFullScreen()) ToggleFullScreen();
}

}  // namespace quill
