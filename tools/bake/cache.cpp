#include "tools/bake/cache.h"

#include <glib.h>
#include <unistd.h>

#include <atomic>
#include <exception>
#include <fstream>
#include <mutex>
#include <sstream>
#include <stdexcept>
#include <thread>

namespace quill::bake {

namespace fs = std::filesystem;

std::string Hash(std::string_view content) {
  char* sum = g_compute_checksum_for_data(G_CHECKSUM_SHA256, reinterpret_cast<const guchar*>(content.data()),
                                          content.size());
  std::string hash(sum, 32);
  g_free(sum);
  return hash;
}

std::string ReadFile(const fs::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error(path.string() + ": cannot be opened");
  std::ostringstream text;
  text << file.rdbuf();
  return std::move(text).str();
}

void WriteFile(const fs::path& path, std::string_view content) {
  // Writes a new file and renames it: the old one may be a hard link to a cache entry.
  const fs::path fresh = path.string() + ".new";
  std::ofstream file(fresh, std::ios::binary);
  file.write(content.data(), static_cast<std::streamsize>(content.size()));
  file.close();
  if (!file) throw std::runtime_error(path.string() + ": cannot be written");
  fs::rename(fresh, path);
}

Cache::Cache(fs::path folder) : folder(std::move(folder)) { fs::create_directories(this->folder); }

fs::path Cache::EntryPath(std::string_view kind, const std::string& hash) const {
  return folder / (std::string(kind) + "-" + hash);
}

fs::path Cache::Get(std::string_view kind, const std::string& hash,
                    const std::function<void(const fs::path& folder)>& make) const {
  const fs::path entry = EntryPath(kind, hash);
  std::error_code error;
  fs::last_write_time(entry, fs::file_time_type::clock::now(), error);
  if (!error) return entry;
  // Another checkout may be making the same entry. The first one to rename its draft wins.
  const fs::path draft = entry.string() + "." + std::to_string(getpid());
  fs::remove_all(draft);
  fs::create_directory(draft);
  try {
    make(draft);
  } catch (...) {
    fs::remove_all(draft);
    throw;
  }
  fs::rename(draft, entry, error);
  if (error) fs::remove_all(draft);
  return entry;
}

void Cache::DeleteOldEntries() const {
  const auto old = fs::file_time_type::clock::now() - std::chrono::days(14);
  std::error_code error;
  for (const auto& entry : fs::directory_iterator(folder, error))
    if (entry.last_write_time(error) < old && !error) fs::remove_all(entry, error);
}

void Place(const fs::path& from, const fs::path& to) {
  std::error_code error;
  if (fs::equivalent(from, to, error)) return;
  fs::remove(to, error);
  fs::create_hard_link(from, to, error);
  if (error) fs::copy_file(from, to, fs::copy_options::overwrite_existing);
}

void RunInParallel(const std::vector<std::function<void()>>& jobs) {
  std::atomic<std::size_t> next = 0;
  std::exception_ptr failure;
  std::mutex lock;
  const auto work = [&] {
    for (std::size_t i; (i = next++) < jobs.size();) {
      try {
        jobs[i]();
      } catch (...) {
        const std::lock_guard guard(lock);
        if (!failure) failure = std::current_exception();
      }
    }
  };
  std::vector<std::jthread> threads;
  const std::size_t count = std::min<std::size_t>(jobs.size(), std::thread::hardware_concurrency());
  for (std::size_t i = 0; i < count; ++i) threads.emplace_back(work);
  threads.clear();
  if (failure) std::rethrow_exception(failure);
}

}  // namespace quill::bake
