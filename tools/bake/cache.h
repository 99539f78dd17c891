// Everything that the bake makes is kept under a hash of what it was made from, in a folder that all
// checkouts share: nothing is made twice, and going back to an older branch costs nothing.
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

  // Where the entry lies, whether it is there or not.
  std::filesystem::path At(std::string_view kind, const std::string& hash) const;

  // The folder with the results; `make` fills an empty one where they are missing.
  std::filesystem::path Get(std::string_view kind, const std::string& hash,
                            const std::function<void(const std::filesystem::path& folder)>& make) const;

  // Takes away what nobody has asked for in two weeks.
  void Tidy() const;

 private:
  std::filesystem::path folder;
};

// Puts the file there without copying where the disk allows; leaves it alone if it is the same already.
void Place(const std::filesystem::path& from, const std::filesystem::path& to);

// Runs the jobs on all cores. The first error is thrown again once the others have ended.
void Parallel(const std::vector<std::function<void()>>& jobs);

}  // namespace quill::bake
