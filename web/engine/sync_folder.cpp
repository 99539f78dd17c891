// A page's files lie in memory; the browser's database keeps a copy.
#include <emscripten/emscripten.h>

#include "engine/device/files.h"

namespace quill {

void SyncFolder(const std::filesystem::path&) { EM_ASM(Module.keepFiles()); }

bool AreFilesSafe() {
  return EM_ASM_INT({ return Module.isKept; });
}

}  // namespace quill
