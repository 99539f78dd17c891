#include "engine/render/screen.h"

#include <SDL2/SDL.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <optional>

#include "engine/data/log.h"
#include "engine/render/frame_drawer.h"
#include "engine/render/painter.h"
#include "engine/render/texture.h"

namespace quill::Screen {

namespace {

struct State {
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  Vec2 size{1920, 1080};  // used without a window
  std::optional<Rect> safeArea;
  bool hidden = false;
};
State state;

SDL_Window* MakeWindow(const Options& options, int samples) {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the draw list is already sorted back to front
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
  SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
  Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  double scale = 1;
  if (SDL_Rect usable; !options.hidden && SDL_GetDisplayUsableBounds(0, &usable) == 0) {
    constexpr int smallDesktop = 900;   // in pixels of height; on smaller desktops the window is maximized
    constexpr double usualShare = 0.8;  // leaves free space for the window's frame
    scale = std::min(1.0 * usable.w / options.width, 1.0 * usable.h / options.height);
    scale = options.fitsDesktop ? usualShare * scale : std::min(1.0, scale);
    if (options.fitsDesktop && usable.h < smallDesktop) flags |= SDL_WINDOW_MAXIMIZED;
  }
  SDL_Window* window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                        static_cast<int>(options.width * scale),
                                        static_cast<int>(options.height * scale), flags);
  if (window && options.fitsDesktop) SDL_SetWindowMinimumSize(window, 480, 270);
  return window;
}

Vec2 WindowSize() {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(state.window, &width, &height);
  return Vec2(width, height);
}

// Without a display, SDL silently falls back to an invisible driver. That is fine only when it was asked for.
bool HasDisplay() {
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  return SDL_GetHint(SDL_HINT_VIDEODRIVER) || (driver != "offscreen" && driver != "dummy");
}

}  // namespace

bool Open(const Options& options) {
  if (IsOpen()) return true;
  state.hidden = options.hidden;
  if (options.hidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");
  SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");  // the game handles the back button
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 || (!options.hidden && !HasDisplay())) {
    Log::Error("There is no screen to show the game on");
    return false;
  }
  // Antialiases the edges of meshes. Hidden windows do without, because software rendering is too slow.
  constexpr int smooth = 4;
  if (!options.hidden) state.window = MakeWindow(options, smooth);
  if (!state.window) state.window = MakeWindow(options, 0);
  if (state.window) state.context = SDL_GL_CreateContext(state.window);
  if (!state.context) {
    Log::Error("No window: {}", SDL_GetError());
    Close();
    return false;
  }
  SDL_GL_SetSwapInterval(options.hidden ? 0 : 1);
  return true;
}

void Close() {
  if (state.context) {
    Painter::Forget();
    SDL_GL_DeleteContext(state.context);
  }
  if (state.window) SDL_DestroyWindow(state.window);
  state.context = nullptr;
  state.window = nullptr;
}

bool IsHidden() { return state.hidden; }
bool IsOpen() { return state.context; }
SDL_Window* Window() { return state.window; }

Vec2 Size() {
  if (!state.window) return state.size;
  const Vec2 window = WindowSize();
  if (state.hidden) return window;
  constexpr double narrowest = 4.0 / 3, widest = 2.4;  // from tablets to the longest phones
  return {std::min(window.x, std::round(window.y * widest)),
          std::min(window.y, std::round(window.x / narrowest))};
}

Vec2 Corner() {
  const Vec2 rest = state.window ? WindowSize() - Size() : Vec2{};
  return {std::floor(rest.x / 2), std::floor(rest.y / 2)};
}

double Aspect() {
  const Vec2 size = Size();
  return size.x / size.y;
}

void SetSize(Vec2 size) {
  state.size = size;
  if (state.window) SDL_SetWindowSize(state.window, static_cast<int>(size.x), static_cast<int>(size.y));
}

Rect SafeArea() { return state.safeArea.value_or(Rect{{0, 0}, Size()}); }
void SetSafeArea(const Rect& area) { state.safeArea = area; }

double Dpi() {
  constexpr double usual = 160;
  float dpi = 0;
  if (!state.window ||
      SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(state.window), &dpi, nullptr, nullptr) != 0)
    return usual;
  return dpi > 0 ? dpi : usual;
}

int RefreshRate() {
  constexpr int usual = 60;
  SDL_DisplayMode mode;
  if (!state.window || SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(state.window), &mode) != 0)
    return usual;
  return mode.refresh_rate > 0 ? mode.refresh_rate : usual;
}

void OpenKeyboard(const Rect& element) {
  if (!state.window) return;
  const auto round = [](double pixels) { return static_cast<int>(std::lround(pixels)); };
  const SDL_Rect area{round(element.min.x), round(Size().y - element.max.y), round(element.Size().x),
                      round(element.Size().y)};
  SDL_StartTextInput();
  SDL_SetTextInputRect(&area);
}

void CloseKeyboard() {
  if (state.window) SDL_StopTextInput();
}

Picture Capture() {
  if (!IsOpen()) return {};
  DrawScene();  // the frame that was shown can't be read back
  const Vec2 size = Size();
  const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
  const std::size_t row = std::size_t{4} * width;
  std::vector<std::uint8_t> fromBottom(row * height);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  const Vec2 corner = Corner();
  glReadPixels(static_cast<int>(corner.x), static_cast<int>(corner.y), width, height, GL_RGBA,
               GL_UNSIGNED_BYTE, fromBottom.data());
  Picture picture{width, height, std::vector<std::uint8_t>(fromBottom.size())};
  for (int y = 0; y < height; ++y)
    std::copy_n(fromBottom.data() + row * (height - 1 - y), row, picture.pixels.data() + row * y);
  for (std::size_t i = 3; i < picture.pixels.size(); i += 4) picture.pixels[i] = 255;
  return picture;
}

}  // namespace quill::Screen
