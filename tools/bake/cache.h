// A content-addressed cache for everything that the bake produces. Entries are named after a hash of their
// inputs and lie in a folder that all checkouts share, so switching branches bakes nothing twice.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace quill::bake {

std::string Hash(std::string_view content);
std::string ReadFile(const std::filesystem::path& path);
void WriteFile(const std::filesystem::path& path, std::string_view content);

class Cache {
 public:
  explicit Cache(std::filesystem::path folder);

  // The path of an entry, whether it exists or not.
  std::filesystem::path EntryPath(std::string_view kind, const std::string& hash) const;

  // Returns the folder of an entry. If it doesn't exist, `make` fills an empty folder first.
  std::filesystem::path Get(std::string_view kind, const std::string& hash,
                            const std::function<void(const std::filesystem::path& folder)>& make) const;

  // Deletes entries that haven't been requested for two weeks.
  void DeleteOldEntries() const;

 private:
  std::filesystem::path folder;
};

// Hard-links the file where the file system allows it, and copies it otherwise. Does nothing if both paths
// are the same file already.
void Place(const std::filesystem::path& from, const std::filesystem::path& to);

// Runs the jobs on all cores. If any of them throw, rethrows the first exception after all jobs have ended.
void RunInParallel(const std::vector<std::function<void()>>& jobs);

}  // namespace quill::bake
