#include "engine/assets/folders.h"

#include <cstdlib>

namespace quill {

namespace {

std::filesystem::path FromEnvironment(const char* variable, const char* otherwise) {
  const char* value = std::getenv(variable);
  return value && *value ? value : otherwise;
}

}  // namespace

const std::filesystem::path& AssetsFolder() {
  static const std::filesystem::path folder = FromEnvironment("QUILLFIRE_ASSETS", QUILLFIRE_ASSETS_FOLDER);
  return folder;
}

const std::filesystem::path& BakedFolder() {
  static const std::filesystem::path folder = FromEnvironment("QUILLFIRE_BAKED", QUILLFIRE_BAKED_FOLDER);
  return folder;
}

}  // namespace quill
