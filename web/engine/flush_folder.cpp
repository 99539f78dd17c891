// A page's files are in memory. saves.js copies them to the browser's database.
#include <emscripten/emscripten.h>

#include "engine/device/files.h"

namespace quill {

bool FlushFolder(const std::filesystem::path&) {
  return EM_ASM_INT({ return Module.keepFiles(); });
}

bool AreFilesPersistent() {
  return EM_ASM_INT({ return Module.isKept; });
}

}  // namespace quill
