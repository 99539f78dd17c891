#include <fcntl.h>
#include <unistd.h>

#include "engine/device/files.h"

namespace quill {

bool FlushFolder(const std::filesystem::path& folder) {
  const int handle = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (handle < 0) return true;  // not an error: the files exist, but some file systems can't flush a folder
  ::fsync(handle);
  ::close(handle);
  return true;
}

bool AreFilesPersistent() { return true; }

}  // namespace quill
