// A page's files lie in memory; the browser's database keeps a copy.
#include <emscripten/emscripten.h>

#include "engine/device/files.h"

namespace quill {

bool SyncFolder(const std::filesystem::path&) {
  return EM_ASM_INT({ return Module.keepFiles(); });
}

bool AreFilesSafe() {
  return EM_ASM_INT({ return Module.isKept; });
}

}  // namespace quill
