// Entry point of the game on a web page.
#include <emscripten/emscripten.h>
#include <emscripten/html5.h>

#include <chrono>
#include <random>

#include "engine/assets/scenes.h"
#include "engine/audio/audio.h"
#include "engine/audio/audio_source.h"
#include "engine/data/random.h"
#include "engine/device/asset_packs.h"
#include "engine/device/consent.h"
#include "engine/frame.h"
#include "engine/input/input.h"
#include "engine/input/window_events.h"
#include "engine/object/world.h"
#include "engine/render/painter.h"
#include "engine/render/screen.h"
#include "game/app/session.h"
#include "game/devtools/developer_tools.h"
#include "game/devtools/play_script.h"
#include "game/play/level/level_progression.h"
#include "game/profile/progress/last_map.h"
#include "game/profile/progress/played_level.h"
#include "game/screens/settings/privacy_panels.h"
#include "game/services/phone/asset_packs_manager.h"
#include "game/ui/panels/localizations.h"

namespace {

using namespace quill;
using Clock = std::chrono::steady_clock;

// Returns the pack that a scene needs; see web/packs.txt.
std::string PackOfScene(const std::string& scene) {
  if (scene == "GDPRScene" || scene == "InitScene" || scene == "Intro") return "start";
  const bool isLevel = scene == "Level";
  if (isLevel && PlayedLevel::Current().IsTutorialLevel()) return "first";
  if (!isLevel && scene != "LevelMap") return "home";
  const std::string season =
      AssetPacksManager::PackOfSeason(isLevel ? PlayedLevel::Current().Season() : LastMap::Island() + 1);
  return AssetPacks::IsDownloadedLater(season) ? season : "home";
}

// Returns the pack with the fonts of the current language.
std::string PackOfFonts() {
  const std::string_view script = Localizations::GetFontName();
  if (script == "Latin" || script == "Cyrillic") return "start";
  if (script == "Japanese") return "Chinese_Letters";  // one pack: each font lacks characters of the other
  return fmt::format("{}_Letters", script);
}

// The canvas is still hidden if no scene but GDPRScene has opened, so it must be shown for the consent form.
void AskForConsent(std::function<void()> answered) {
  EM_ASM({ Module.showCanvas(); });
  GDPR::AskForConsent(std::move(answered));
}

void ShowScene(const std::string& scene) {
  if (scene != "GDPRScene") EM_ASM({ Module.showCanvas(); });
  if (scene == "Level")  // fetches the next island while the current one is played
    EM_ASM({ Module.packs.expect(UTF8ToString($0)); },
           AssetPacksManager::PackOfSeason(PlayedLevel::Current().Season() + 1).c_str());
}

// Requests the first missing pack, if any.
bool ArePacksReady(const std::string& scene) {
  for (const std::string& pack : {PackOfFonts(), PackOfScene(scene)}) {
    if (!AssetPacks::Location(pack).empty()) continue;
    EM_ASM({ Module.packs.await(UTF8ToString($0)); }, pack.c_str());
    return false;
  }
  return true;
}

// The shares of the screen's width that a camera cutout or round corners cover on the left and on the right.
double leftInset = 0, rightInset = 0;

void OnBrowserFrame() {
  static Clock::time_point before = Clock::now();
  const Clock::time_point now = Clock::now();
  HandleWindowEvents();
  const Vec2 size = Screen::Size();
  Screen::SetSafeArea({{leftInset * size.x, 0}, {(1 - rightInset) * size.x, size.y}});
  RunFrame(std::chrono::duration<double>(now - before).count());
  before = now;
}

// SDL's touch handlers report positions in whole CSS pixels, which is too coarse for aiming. phone.js reports
// exact ones instead.
void RemoveTouchHandlers() {
  emscripten_set_touchstart_callback("#canvas", nullptr, false, nullptr);
  emscripten_set_touchmove_callback("#canvas", nullptr, false, nullptr);
  emscripten_set_touchend_callback("#canvas", nullptr, false, nullptr);
  emscripten_set_touchcancel_callback("#canvas", nullptr, false, nullptr);
}

// A hidden page gets no frames, so this event must be handled at once for the player's progress to be saved.
EM_BOOL OnVisibilityChange(int, const EmscriptenVisibilityChangeEvent*, void*) {
  HandleWindowEvents();
  return false;
}

}  // namespace

// Called by the scripts in web/page/.
extern "C" {
EMSCRIPTEN_KEEPALIVE void GoBack() { Input::FeedKey("Escape"); }
EMSCRIPTEN_KEEPALIVE void FingerDown(int finger, double x, double y) {
  Input::FeedDown(finger, WindowFractionsToPixels(x, y));
}
EMSCRIPTEN_KEEPALIVE void FingerMove(int finger, double x, double y) {
  Input::FeedMove(finger, WindowFractionsToPixels(x, y));
}
EMSCRIPTEN_KEEPALIVE void FingerUp(int finger, double x, double y) {
  Input::FeedUp(finger, WindowFractionsToPixels(x, y));
}
EMSCRIPTEN_KEEPALIVE void LoseFinger(int finger) { Input::FeedCancel(finger); }
EMSCRIPTEN_KEEPALIVE void LosePictures() { Painter::Forget(); }
// Called when the browser turns the sound on, usually at the first touch. Sounds that began before that would
// now be heard from their start. Music that repeats may do so, but the story's music has to match its
// pictures.
EMSCRIPTEN_KEEPALIVE void SkipUnheardSound() {
  for (AudioSource* each : World::FindAll<AudioSource>())
    if (each->IsPlaying() && !each->loop) each->SetPlaybackTime(each->PlaybackTime());
}
EMSCRIPTEN_KEEPALIVE void SetSafeAreaInsets(double left, double right) {
  leftInset = left;
  rightInset = right;
}
EMSCRIPTEN_KEEPALIVE double OwnMilliseconds() { return LastFrameMilliseconds(); }
EMSCRIPTEN_KEEPALIVE bool IsStageRunning() {
  const LevelProgression* level = LevelProgression::Instance();
  return level && level->IsInitialized && level->switchingStage == 0 && !level->stageEnded &&
         !level->gameEnded;
}
}

int main(int count, char** words) {
  if (count > 2 && std::string_view(words[1]) == "--script") {
    std::vector<std::string> again;
    const int result = PlayScript(words[2]).Run({words + 3, words + count}, again);
    for (const std::string& word : again) EM_ASM({ Module.again.push(UTF8ToString($0)); }, word.c_str());
    emscripten_force_exit(result);
  }
  // Only registers the main loop, which starts after main() returns. Screen::Open() sets the swap interval,
  // and that needs a registered loop.
  emscripten_set_main_loop(OnBrowserFrame, 0, false);
  if (!Screen::Open({.title = "Quillfire"})) {
    emscripten_cancel_main_loop();
    return 1;
  }
  RemoveTouchHandlers();
  Audio::Open();
  Random::Seed(std::random_device{}());
  Scenes::SetOpenCondition(ArePacksReady);
  Scenes::Loaded().Add(ShowScene);
  Session::Open({.dataFolder = Session::DefaultDataFolder(), .usesSystemLanguage = true});
  Consent::SetFormScreen(&AskForConsent);
  DeveloperTools::Open({words + 1, words + count});
  emscripten_set_visibilitychange_callback(nullptr, false, OnVisibilityChange);
}
