// Paths and helpers that all parts of the bake share.
#pragma once

#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "tools/bake/cache.h"

namespace quill::bake {

struct BakeContext {
  std::filesystem::path assets, output;
  Cache cache;
};

inline const std::filesystem::path tools = BAKE_TOOLS_FOLDER;

// Returns the files below a folder that have this extension, sorted by path.
std::vector<std::filesystem::path> FindFiles(const std::filesystem::path& folder, std::string_view ending);
// Reads a table: one row per line, split into words. Comments (#) and empty lines are left out.
std::vector<std::vector<std::string>> Table(const std::filesystem::path& file);
// Runs a shell command and calls `hear` with each line of its output. Throws if the command fails.
void Run(const std::string& command, const std::function<void(const std::string& line)>& hear = {});
std::string Quoted(const std::filesystem::path& path);
// Shows progress on a terminal, overwriting the previous count. Prints nothing if the output is redirected.
void ShowCount(const char* what, int done, int count);
// Deletes everything in the folder, such as results of an earlier bake, except the files with these names.
void DeleteAllExcept(const std::filesystem::path& folder, const std::set<std::string>& names);

// Both return a one-line summary to print.
std::string BakePictures(const BakeContext& context);
std::string BakeSounds(const BakeContext& context);

}  // namespace quill::bake
