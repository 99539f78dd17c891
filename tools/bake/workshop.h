// What every part of the bake needs: where things are, and small tools.
#pragma once

#include <filesystem>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "tools/bake/cache.h"

namespace quill::bake {

struct Workshop {
  std::filesystem::path assets, output;
  Cache cache;
};

inline const std::filesystem::path tools = BAKE_TOOLS_FOLDER;

// Files below a folder with the given ending, in a fixed order.
std::vector<std::filesystem::path> Files(const std::filesystem::path& folder, std::string_view ending);
// Lines of a table without comments, cut into words.
std::vector<std::vector<std::string>> Table(const std::filesystem::path& file);
// Runs a script of ours and hands over each line that it says.
void Run(const std::string& command, const std::function<void(const std::string& line)>& hear = {});
std::string Quoted(const std::filesystem::path& path);
// On the screen, in place of the number before.
void ShowCount(const char* what, int done, int count);
// Takes away what an earlier bake left behind.
void KeepOnly(const std::filesystem::path& folder, const std::set<std::string>& names);

// Each tells what it has done.
std::string BakePictures(const Workshop& workshop);
std::string BakeSounds(const Workshop& workshop);

}  // namespace quill::bake
