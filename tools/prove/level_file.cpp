#include "tools/prove/level_file.h"

#include <fmt/format.h>

#include <fstream>
#include <sstream>

#include "engine/assets/folders.h"

namespace quill {

namespace {

constexpr std::string_view fieldName = "\"wonBy\": ";

// Finds the bracket that closes the one at `from`, skipping strings and comments.
std::size_t ClosingBracket(const std::string& text, std::size_t from) {
  int depth = 0;
  for (std::size_t i = from; i < text.size(); ++i) {
    const char each = text[i];
    if (each == '"')
      while (text[++i] != '"') i += text[i] == '\\';
    else if (each == '/' && text[i + 1] == '/')
      i = text.find('\n', i);
    else if (each == '{' || each == '[')
      ++depth;
    else if ((each == '}' || each == ']') && --depth == 0)
      return i;
  }
  return std::string::npos;
}

std::string JsonOf(const std::vector<Vec2>& pulls) {
  std::string text;
  for (const Vec2 each : pulls)
    text += fmt::format("{}[{:g}, {:g}]", text.empty() ? "" : ", ", each.x, each.y);
  return "[" + text + "]";
}

}  // namespace

std::string LevelTextWithPulls(const std::string& level, const std::vector<std::vector<Vec2>>& stages) {
  std::string text = level;
  std::size_t at = text.find("\"_stages\"");
  for (const std::vector<Vec2>& pulls : stages) {
    at = text.find('{', at);
    if (at == std::string::npos) return level;
    const std::size_t end = ClosingBracket(text, at), old = text.find(fieldName, at);
    if (old < end) {
      const std::size_t from = old + fieldName.size();
      text.replace(from, ClosingBracket(text, from) + 1 - from, JsonOf(pulls));
    } else {
      const std::size_t last = text.find_last_not_of(" \n", end - 1) + 1;
      text.insert(last, ", " + std::string(fieldName) + JsonOf(pulls));
    }
    at = ClosingBracket(text, at);
  }
  return text;
}

bool WritePulls(const std::string& level, const std::vector<std::vector<Vec2>>& stages) {
  const FilesByName levels = ListAssets({"levels"});
  const auto file = levels.find("Level_" + level);
  if (file == levels.end()) return false;
  std::stringstream text;
  text << std::ifstream(file->second).rdbuf();
  std::ofstream(file->second) << LevelTextWithPulls(text.str(), stages);
  return true;
}

}  // namespace quill
