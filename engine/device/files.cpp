#include "engine/device/files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

namespace quill {

bool WriteAndFlush(const std::filesystem::path& path, std::string_view text) {
  const int handle = ::open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (handle < 0) return false;
  bool good = true;
  while (good && !text.empty()) {
    const ssize_t written = ::write(handle, text.data(), text.size());
    if (written < 0 && errno == EINTR) continue;
    good = written > 0;
    if (good) text.remove_prefix(written);
  }
  good = good && ::fsync(handle) == 0;
  return ::close(handle) == 0 && good;
}

bool LockFolder(const std::filesystem::path& folder) {
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  const int handle = ::open((folder / "in-use").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  // The handle stays open, and the lock held, until the process exits. If the lock file can't be created, the
  // folder is read-only and needs no lock.
  return handle < 0 || ::flock(handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

bool ReplaceFile(const std::filesystem::path& path, std::string_view text) {
  std::error_code error;
  std::filesystem::create_directories(path.parent_path(), error);
  const std::filesystem::path fresh = std::filesystem::path(path) += ".new";
  if (!WriteAndFlush(fresh, text)) return false;
  std::filesystem::rename(fresh, path, error);
  return !error && FlushFolder(path.parent_path());
}

}  // namespace quill
