// The game in a web page.
#include <emscripten/emscripten.h>
#include <emscripten/html5.h>

#include <chrono>
#include <random>
#include <set>
#include <string>

#include "engine/assets/scenes.h"
#include "engine/audio/audio.h"
#include "engine/data/random.h"
#include "engine/input/window_events.h"
#include "engine/render/screen.h"
#include "game/app/session.h"
#include "game/profile/progress/played.h"
#ifdef QUILLFIRE_DEVELOPER
#include "game/devtools/developer_tools.h"
#endif

namespace {

using Clock = std::chrono::steady_clock;

// The story and the first level are played while the rest is still on its way.
bool IsHere(const std::string& scene) {
  static const std::set<std::string> first{"GDPRScene", "InitScene", "Intro"};
  return first.contains(scene) || (scene == "Level" && quill::Played::Now().IsFirstLesson()) ||
         EM_ASM_INT({ return Module.restIsHere; });
}

void RunFrame() {
  static Clock::time_point before = Clock::now();
  const Clock::time_point now = Clock::now();
  quill::HandleWindowEvents();
  quill::Session::RunFrame(std::chrono::duration<double>(now - before).count());
  before = now;
}

// A hidden page gets no frames, but its player's progress must be kept at once.
EM_BOOL HideOrShow(int, const EmscriptenVisibilityChangeEvent*, void*) {
  quill::HandleWindowEvents();
  return false;
}

}  // namespace

int main([[maybe_unused]] int count, [[maybe_unused]] char** words) {
  using namespace quill;
  // Begins only when this function ends, but the screen already asks for its rhythm.
  emscripten_set_main_loop(RunFrame, 0, false);
  if (!Screen::Open({.title = "Quillfire"})) {
    emscripten_cancel_main_loop();
    return 1;
  }
  Audio::Open();
  Random::Seed(std::random_device{}());
  Scenes::SetGate(IsHere);
  Session::Open({Session::PlayersFolder()});
#ifdef QUILLFIRE_DEVELOPER
  DeveloperTools::Open({words + 1, words + count});
#endif
  emscripten_set_visibilitychange_callback(nullptr, false, HideOrShow);
}
