// Turns pictures, sounds, music and fonts into the files that the game loads: bake ASSETS OUTPUT
#include <SDL2/SDL_surface.h>
#include <png.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <iostream>

#include "tools/bake/bake_context.h"
#include "tools/bake/sheet.h"

namespace quill::bake {

namespace fs = std::filesystem;

namespace {

std::string BakeFonts(const BakeContext& context) {
  const fs::path &assets = context.assets, &output = context.output;
  const Cache& cache = context.cache;
  // The typefaces are downloaded once and subset again whenever the texts change. tools/setup.sh looks for
  // this cache entry, too.
  const std::string list = ReadFile(assets / "fonts/package-lock.json");
  const fs::path fetched = cache.Get("typefaces", Hash(list), [&](const fs::path& draft) {
    Run(Quoted(tools / "fonts.sh") + " fetch " + Quoted(assets) + " " + Quoted(draft));
  });
  std::string key = ReadFile(tools / "fonts.sh") + list;
  for (const fs::path& text : FindFiles(assets / "texts", ".xml")) key += ReadFile(text);
  const fs::path folder = cache.Get("fonts", Hash(key), [&](const fs::path& draft) {
    Run(Quoted(tools / "fonts.sh") + " cut " + Quoted(assets) + " " + Quoted(fetched) + " " + Quoted(draft));
  });
  std::set<std::string> files;
  fs::create_directories(output / "fonts");
  for (const auto& entry : fs::directory_iterator(folder)) {
    files.insert(entry.path().filename());
    Place(entry.path(), output / "fonts" / entry.path().filename());
  }
  files.insert("fonts.json");
  WriteFile(output / "fonts/fonts.json", ReadFile(assets / "fonts/fonts.json"));
  DeleteAllExcept(output / "fonts", files);
  return std::to_string(std::ranges::count_if(files, [](auto& each) { return each.ends_with(".ttf"); })) +
         " fonts";
}

// Bakes a small icon for the window and a larger one for a phone's home screen. The window needs its icon
// before any atlas page can be loaded.
std::string BakeIcon(const BakeContext& context) {
  Picture icon = DrawSheet(context.assets / "icon.svg", {"quillfire"}, 100).front();
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.pixels.data(), icon.width, icon.height, 32,
                                                            4 * icon.width, SDL_PIXELFORMAT_ABGR8888);
  SDL_SaveBMP(surface, (context.output / "icon.bmp").c_str());
  SDL_FreeSurface(surface);

  const Picture large = DrawSheet(context.assets / "icon.svg", {"quillfire"}, 200).front();
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(large.width);
  image.height = static_cast<png_uint_32>(large.height);
  image.format = PNG_FORMAT_RGBA;
  const fs::path file = context.output / "icon.png";
  if (!png_image_write_to_file(&image, file.c_str(), 0, large.pixels.data(), 0, nullptr))
    throw std::runtime_error(file.string() + ": " + image.message);
  return std::to_string(icon.width) + " and " + std::to_string(large.width) + " pixels wide";
}

// Returns a folder in the user's home that all checkouts share. Without a writable home, as on a package
// build server, returns one beside the output.
fs::path CacheFolder(const fs::path& output) {
  if (const char* folder = std::getenv("QUILLFIRE_BAKE_CACHE")) return folder;
  const char* home = std::getenv("HOME");
  const fs::path shared = fs::path(home ? home : "") / ".cache/quillfire-bake";
  std::error_code error;
  fs::create_directories(shared, error);
  return home && access(shared.c_str(), W_OK) == 0 ? shared : output.parent_path() / "bake-cache";
}

}  // namespace

}  // namespace quill::bake

int main(int count, char** words) {
  using namespace quill::bake;
  if (count != 3) {
    std::cerr << "usage: bake ASSETS OUTPUT\n";
    return 2;
  }
  try {
    const fs::path output = fs::absolute(words[2]);
    fs::create_directories(output);
    const BakeContext context{fs::absolute(words[1]), output, Cache(CacheFolder(output))};
    const auto step = [&](const char* name, std::string (*bake)(const BakeContext&)) {
      const auto start = std::chrono::steady_clock::now();
      const std::string result = bake(context);
      const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
      std::printf("%-9s %s (%.1f s)\n", name, result.c_str(), time.count());
      std::fflush(stdout);
    };
    step("pictures", BakePictures);
    step("icon", BakeIcon);
    step("sounds", BakeSounds);
    step("fonts", BakeFonts);
    context.cache.DeleteOldEntries();
  } catch (const std::exception& error) {
    std::cerr << "bake: " << error.what() << "\n";
    return 1;
  }
}
