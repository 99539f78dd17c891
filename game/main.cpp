// The game in its window.
#include <chrono>

#include "engine/audio/audio.h"
#include "engine/input/window_events.h"
#include "engine/render/screen.h"
#include "game/core/session.h"

int main() {
  using namespace quill;
  if (!Screen::Open({})) return 1;
  Audio::Open();
  Session::Open({Session::PlayersFolder()});
  for (auto before = std::chrono::steady_clock::now(); HandleWindowEvents();) {
    const auto now = std::chrono::steady_clock::now();
    Session::RunFrame(std::chrono::duration<double>(now - before).count());
    before = now;
  }
  Session::Close();
  Audio::Close();
  Screen::Close();
}
