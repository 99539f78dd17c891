// Functions for the browser tests. They return JSON.
#include <emscripten/emscripten.h>

#include "engine/data/random.h"
#include "engine/render/screen.h"
#include "engine/ui/interface.h"
#include "game/devtools/developer_tools.h"
#include "game/devtools/driver.h"
#include "game/devtools/script_variables.h"
#include "game/play/level/level_progression.h"

extern "C" {

EMSCRIPTEN_KEEPALIVE const char* GameStateAsJson() {
  using namespace quill;
  static std::string text;
  text = (DeveloperTools::IsGameReady() ? ReadScriptVariables() : Json::object()).dump();
  return text.c_str();
}

// Returns where a finger can press the button with this object name: [x, y] in pixels from the top left, or
// the reason why it can't be pressed.
EMSCRIPTEN_KEEPALIVE const char* FindClickPoint(const char* name) {
  using namespace quill;
  static std::string text;
  Vec2 at;
  std::string reason;
  const bool found = Interface::FindClickPoint(name, at, reason);
  text = (found ? Json{at.x, Screen::Size().y - at.y} : Json(reason)).dump();
  return text.c_str();
}

// Returns how to drag the finger for one of the shots that clear this stage: [from x, from y, to x, to y] in
// pixels from the top left, or null if no such shot is known. `shot` is an index that wraps around.
EMSCRIPTEN_KEEPALIVE const char* WinningPull(int shot) {
  using namespace quill;
  static std::string text;
  text = "null";
  if (const std::vector<Vec2>& pulls = LevelProgression::Instance()->GetCurrentStage()->wonBy;
      !pulls.empty()) {
    const auto [from, to] = Driver::DragFor(pulls[shot % pulls.size()]);
    text = Json{from.x, from.y, to.x, to.y}.dump();
  }
  return text.c_str();
}

// Makes a level take the same course in each run.
EMSCRIPTEN_KEEPALIVE void SeedChance(int seed) { quill::Random::Seed(seed); }
}
