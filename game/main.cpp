// The game in its window.
#include <chrono>
#include <random>
#include <thread>

#include "engine/audio/audio.h"
#include "engine/data/random.h"
#include "engine/input/window_events.h"
#include "engine/render/screen.h"
#include "game/app/session.h"

int main() {
  using namespace quill;
  if (!Screen::Open({.title = "Quillfire"})) return 1;
  Audio::Open();
  Random::Seed(std::random_device{}());
  Session::Open({Session::PlayersFolder()});
  using Clock = std::chrono::steady_clock;
  // Screens that don't wait for their own rhythm would draw thousands of pictures that nobody sees.
  constexpr auto shortestFrame =
      std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(1.0 / 120));
  for (Clock::time_point before = Clock::now(); HandleWindowEvents();) {
    const Clock::time_point now = Clock::now();
    Session::RunFrame(std::chrono::duration<double>(now - before).count());
    before = now;
    std::this_thread::sleep_until(now + shortestFrame);
  }
  Session::Close();
  Audio::Close();
  Screen::Close();
}
