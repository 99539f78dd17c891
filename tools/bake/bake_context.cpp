#include "tools/bake/bake_context.h"

#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <sstream>
#include <stdexcept>

namespace quill::bake {

namespace fs = std::filesystem;

std::vector<fs::path> FindFiles(const fs::path& folder, std::string_view ending) {
  std::vector<fs::path> files;
  for (const auto& entry : fs::recursive_directory_iterator(folder))
    if (entry.path().extension() == ending) files.push_back(entry.path());
  std::ranges::sort(files);
  return files;
}

std::vector<std::vector<std::string>> Table(const fs::path& file) {
  std::vector<std::vector<std::string>> rows;
  std::istringstream text(ReadFile(file));
  for (std::string line; std::getline(text, line);) {
    std::istringstream words(line.substr(0, line.find('#')));
    std::vector<std::string> row;
    for (std::string word; words >> word;) row.push_back(word);
    if (!row.empty()) rows.push_back(std::move(row));
  }
  return rows;
}

void Run(const std::string& command, const std::function<void(const std::string& line)>& hear) {
  std::FILE* output = popen(command.c_str(), "r");
  if (!output) throw std::runtime_error(command + ": can't be run");
  std::string line;
  for (int each; (each = std::fgetc(output)) != EOF;) {
    if (each != '\n') {
      line += static_cast<char>(each);
      continue;
    }
    if (hear) hear(line);
    line.clear();
  }
  if (pclose(output) != 0) throw std::runtime_error(command.substr(0, command.find(' ')) + " failed");
}

void ShowCount(const char* what, int done, int count) {
  if (!isatty(STDOUT_FILENO)) return;
  std::printf(done < count ? "\r%-9s %d of %d" : "\r\033[K", what, done, count);
  std::fflush(stdout);
}

std::string Quoted(const fs::path& path) {
  std::string quoted = "'";
  for (const char each : path.string()) quoted += each == '\'' ? "'\\''" : std::string(1, each);
  return quoted + "'";
}

void DeleteAllExcept(const fs::path& folder, const std::set<std::string>& names) {
  for (const auto& entry : fs::directory_iterator(folder))
    if (!names.contains(entry.path().filename().string())) fs::remove_all(entry.path());
}

}  // namespace quill::bake
