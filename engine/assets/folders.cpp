#include "engine/assets/folders.h"

#include <SDL2/SDL.h>

#include <cstdlib>
#include <optional>

#include "engine/data/log.h"

namespace quill {

namespace {

// The executable's folder. Paths relative to it keep working when the whole installation is moved.
std::filesystem::path ProgramFolder() {
  char* base = SDL_GetBasePath();
  const std::filesystem::path folder = base ? base : "";
  SDL_free(base);
  return folder;
}

// Returns the environment variable if it is set, else the first folder that exists: as installed, or next to
// the program. Falls back to the path known at build time.
std::filesystem::path Find(const char* variable, const char* installed, const char* beside,
                           const char* built) {
  if (const char* value = std::getenv(variable); value && *value) return value;
  for (const char* place : {installed, beside})
    if (const auto folder = ProgramFolder() / place; std::filesystem::exists(folder))
      return folder.lexically_normal();
  return built;
}

std::filesystem::path assets =
    Find("QUILLFIRE_ASSETS", QUILLFIRE_DATA_FOLDER "/assets", "../assets", QUILLFIRE_ASSETS_FOLDER);
std::filesystem::path baked =
    Find("QUILLFIRE_BAKED", QUILLFIRE_DATA_FOLDER "/baked", "baked", QUILLFIRE_BAKED_FOLDER);
std::vector<std::filesystem::path> packs;
std::optional<FilesByName> rigs;

void List(const std::filesystem::path& folder, FilesByName& files) {
  std::error_code missingFolder;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, missingFolder)) {
    const std::filesystem::path& file = entry.path();
    if (file.extension() != ".json") continue;
    const auto [other, isNew] = files.try_emplace(file.stem().string(), file);
    if (!isNew) Log::Error("{} and {} share an address", other->second.string(), file.string());
  }
}

}  // namespace

const std::filesystem::path& AssetsFolder() { return assets; }
const std::filesystem::path& BakedFolder() { return baked; }

void AddPackToSearchPath(const std::filesystem::path& pack) {
  packs.push_back(pack);
  rigs.reset();
}

std::filesystem::path BakedFile(const std::filesystem::path& name) {
  for (const std::filesystem::path& pack : packs)
    if (std::filesystem::exists(pack / "baked" / name)) return pack / "baked" / name;
  return baked / name;
}

FilesByName ListAssets(std::initializer_list<std::string_view> folders) {
  FilesByName files;
  for (const std::string_view folder : folders) {
    List(assets / folder, files);
    for (const std::filesystem::path& pack : packs) List(pack / "assets" / folder, files);
  }
  return files;
}

std::filesystem::path RigFile(std::string_view name) {
  if (!rigs) rigs = ListAssets({"rigs"});
  const auto found = rigs->find(name);
  return found != rigs->end() ? found->second : assets / "rigs" / (std::string(name) + ".json");
}

void SetAssetsFolder(std::filesystem::path folder) {
  assets = std::move(folder);
  rigs.reset();
}
void SetBakedFolder(std::filesystem::path folder) { baked = std::move(folder); }

}  // namespace quill
