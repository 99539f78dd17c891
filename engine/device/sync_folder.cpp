#include <fcntl.h>
#include <unistd.h>

#include "engine/device/files.h"

namespace quill {

void SyncFolder(const std::filesystem::path& folder) {
  const int handle = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (handle < 0) return;
  ::fsync(handle);
  ::close(handle);
}

bool AreFilesSafe() { return true; }

}  // namespace quill
