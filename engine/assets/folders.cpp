#include "engine/assets/folders.h"

#include <cstdlib>

namespace quill {

namespace {

std::filesystem::path FromEnvironment(const char* variable, const char* otherwise) {
  const char* value = std::getenv(variable);
  return value && *value ? value : otherwise;
}

std::filesystem::path assets = FromEnvironment("QUILLFIRE_ASSETS", QUILLFIRE_ASSETS_FOLDER);
std::filesystem::path baked = FromEnvironment("QUILLFIRE_BAKED", QUILLFIRE_BAKED_FOLDER);

}  // namespace

const std::filesystem::path& AssetsFolder() { return assets; }
const std::filesystem::path& BakedFolder() { return baked; }
void SetAssetsFolder(std::filesystem::path folder) { assets = std::move(folder); }
void SetBakedFolder(std::filesystem::path folder) { baked = std::move(folder); }

}  // namespace quill
