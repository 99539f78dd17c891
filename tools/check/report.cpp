#include "tools/check/report.h"

#include <algorithm>
#include <fstream>
#include <set>
#include <sstream>

#include "engine/assets/folders.h"
#include "engine/data/log.h"

namespace quill {

namespace fs = std::filesystem;

namespace {

// Finds the word in quotes, as names appear in most files, else as a whole word.
std::size_t FindWord(const std::string& text, const std::string& word, std::size_t from = 0) {
  const std::size_t quoted = text.find('"' + word + '"', from);
  if (quoted != text.npos || word.empty()) return quoted;
  const auto isLetter = [&](std::size_t at) { return at < text.size() && std::isalnum(text[at]); };
  std::size_t at = text.find(word, from);
  while (at != text.npos && (isLetter(at - 1) || isLetter(at + word.size()))) at = text.find(word, at + 1);
  return at;
}

std::size_t Follow(const std::string& text, std::string_view place) {
  std::size_t at = 0;
  while (!place.empty()) {
    const std::size_t end = std::min(place.find_first_of(":."), place.size());
    const std::size_t found = FindWord(text, std::string(place.substr(0, end)), at);
    if (found != text.npos) at = found;
    place.remove_prefix(std::min(place.find_first_not_of(":. ", end), place.size()));
  }
  return at;
}

std::string LastQuoted(std::string_view message) {
  const std::size_t to = message.rfind('"'), from = message.rfind('"', to - 1);
  return to == 0 || from == message.npos ? "" : std::string(message.substr(from + 1, to - from - 1));
}

}  // namespace

std::string TextOf(const fs::path& file) {
  std::ostringstream content;
  content << std::ifstream(AssetsFolder() / file).rdbuf();
  return content.str();
}

std::vector<fs::path> FilesIn(const fs::path& folder, std::string_view ending) {
  std::vector<fs::path> files;
  std::error_code missing;
  for (const auto& entry : fs::recursive_directory_iterator(folder, missing))
    if (entry.path().extension() == ending) files.push_back(entry.path());
  std::ranges::sort(files);
  return files;
}

fs::path FileOf(const std::string& address) {
  static const FilesByName templates = ListAssets({"templates", "levels"});
  const auto found = templates.find(address);
  return found != templates.end() ? found->second : AssetsFolder() / address;
}

bool ContainsQuotedWord(const fs::path& file, std::string_view message) {
  return FindWord(TextOf(file), LastQuoted(message)) != std::string::npos;
}

std::string FindErrorLocation(const fs::path& file, std::string_view place, std::string_view message) {
  const std::string text = TextOf(file), wrong = LastQuoted(message);
  std::size_t at = wrong.empty() ? text.npos : FindWord(text, wrong);
  if (at == text.npos) at = Follow(text, place);
  const auto line = 1 + std::count(text.begin(), text.begin() + static_cast<std::ptrdiff_t>(at), '\n');
  const auto path = fs::relative(AssetsFolder() / file, AssetsFolder().parent_path());
  return fmt::format("{}:{}", path.string(), line);
}

void ReportError(const fs::path& file, std::string_view place, std::string_view message) {
  static std::set<std::string> told;
  const auto line = fmt::format("{}: {}{}{}", FindErrorLocation(file, place, message), place,
                                place.empty() ? "" : ": ", message);
  if (told.insert(line).second) Log::Error("{}", line);
}

}  // namespace quill
