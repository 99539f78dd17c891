#include "engine/data/json.h"

#include <fstream>
#include <sstream>

#include "engine/data/log.h"

namespace quill {

std::optional<Json> ReadJsonFile(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) {
    Log::Error("{}: cannot be opened", path.string());
    return std::nullopt;
  }
  std::ostringstream text;
  text << file.rdbuf();
  try {
    return Json::parse(text.str(), nullptr, true, /*ignore_comments=*/true);
  } catch (const Json::parse_error& error) {
    Log::Error("{}: {}", path.string(), error.what());
    return std::nullopt;
  }
}

}  // namespace quill
