// Entry point of the desktop game.
#include <SDL2/SDL.h>
#include <spdlog/spdlog.h>

#include <chrono>
#include <random>
#include <thread>

#include "engine/assets/folders.h"
#include "engine/audio/audio.h"
#include "engine/data/random.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"
#include "engine/frame.h"
#include "engine/input/window_events.h"
#include "engine/render/screen.h"
#include "game/app/session.h"
#ifdef QUILLFIRE_DEVELOPER
#include "game/devtools/developer_tools.h"
#endif

namespace {

// Shows a message box, because a player who starts the game from a menu sees no terminal.
void ShowWarning(const std::string& text) {
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_WARNING, "Quillfire", text.c_str(), quill::Screen::Window());
}

void SetIcon() {
  SDL_Surface* icon = SDL_LoadBMP((quill::BakedFolder() / "icon.bmp").c_str());
  if (icon) SDL_SetWindowIcon(quill::Screen::Window(), icon);
  SDL_FreeSurface(icon);
}

}  // namespace

int main(int count, char** words) {
  using namespace quill;
  const std::filesystem::path folder = Session::DefaultDataFolder();
  if (!LockFolder(folder)) {  // two running games would overwrite each other's saves
    ShowWarning("Quillfire is already running.");
    return 1;
  }
  const bool isDeveloper = count > 1 && std::string_view(words[1]) == "--developer";
  if (!isDeveloper) spdlog::set_level(spdlog::level::warn);
  if (!Screen::Open({.title = "Quillfire", .fitsDesktop = true})) {
    ShowWarning("Quillfire needs a graphics driver with OpenGL ES 3.");
    return 1;
  }
  SetIcon();
  Audio::Open();
  Random::Seed(std::random_device{}());
  Session::Open({.dataFolder = folder, .usesSystemLanguage = true});
  if (!Preferences::Flush())
    ShowWarning("Your progress can't be saved: " + folder.string() + " can't be written.");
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
    RunFrame(std::chrono::duration<double>(now - before).count());
    before = now;
    // Without vertical sync, the loop would render thousands of frames a second.
    const std::chrono::duration<double> shortestFrame(1.0 / Screen::maxFrameRate);
    std::this_thread::sleep_until(now + std::chrono::duration_cast<Clock::duration>(shortestFrame));
  }
  Session::Close();
  Audio::Close();
  Screen::Close();
}
