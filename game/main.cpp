// The game in its window.
#include <chrono>
#include <random>
#include <thread>

#include "engine/audio/audio.h"
#include "engine/data/random.h"
#include "engine/input/window_events.h"
#include "engine/render/screen.h"
#include "game/app/session.h"
#ifdef QUILLFIRE_DEVELOPER
#include "game/devtools/developer_tools.h"
#endif

int main([[maybe_unused]] int count, [[maybe_unused]] char** words) {
  using namespace quill;
  if (!Screen::Open({.title = "Quillfire"})) return 1;
  Audio::Open();
  Random::Seed(std::random_device{}());
  Session::Open({Session::PlayersFolder()});
  RestoreFullScreen();
#ifdef QUILLFIRE_DEVELOPER
  DeveloperTools::Open({words + 1, words + count});
#endif
  using Clock = std::chrono::steady_clock;
  for (Clock::time_point before = Clock::now(); HandleWindowEvents();) {
    if (IsWindowHidden()) {
      WaitForWindowEvents();
      before = Clock::now();
      continue;
    }
    const Clock::time_point now = Clock::now();
    Session::RunFrame(std::chrono::duration<double>(now - before).count());
    before = now;
    // Screens that don't wait for their own rhythm would draw thousands of pictures that nobody sees.
    const std::chrono::duration<double> shortestFrame(1.0 / Screen::mostPictures);
    std::this_thread::sleep_until(now + std::chrono::duration_cast<Clock::duration>(shortestFrame));
  }
  Session::Close();
  Audio::Close();
  Screen::Close();
}
