#include "engine/input/window_events.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/input/input.h"
#include "engine/object/world.h"
#include "engine/render/screen.h"

namespace quill {

TEST(WindowEventsTest, TouchesEndWhenTheWindowLosesFocus) {
  World::Reset();
  if (!Screen::Open({.width = 200, .height = 100, .hidden = true})) GTEST_SKIP() << "there are no windows";
  Input::Reset();
  const auto comes = [](SDL_Event event) {
    SDL_PushEvent(&event);
    HandleWindowEvents();
    Input::BeginFrame();
    Input::BeginFrame();
  };
  SDL_Event finger{.tfinger = {.type = SDL_FINGERDOWN, .x = 0.5f, .y = 0.5f}};
  comes(finger);
  EXPECT_EQ(Input::Touches().size(), 1u);
  SDL_Event window{.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST}};
  comes(window);
  EXPECT_TRUE(Input::Touches().empty());
}

}  // namespace quill
