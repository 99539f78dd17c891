#include "engine/assets/folders.h"

#include <cstdlib>
#include <optional>

#include "engine/data/log.h"

namespace quill {

namespace {

std::filesystem::path FromEnvironment(const char* variable, const char* otherwise) {
  const char* value = std::getenv(variable);
  return value && *value ? value : otherwise;
}

std::filesystem::path assets = FromEnvironment("QUILLFIRE_ASSETS", QUILLFIRE_ASSETS_FOLDER);
std::filesystem::path baked = FromEnvironment("QUILLFIRE_BAKED", QUILLFIRE_BAKED_FOLDER);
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

void AddPackFolder(const std::filesystem::path& pack) {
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
