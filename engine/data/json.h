// JSON as the game reads and writes it: keys keep their order.
#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <optional>

namespace quill {

using Json = nlohmann::ordered_json;

// Reads a file of JSON with comments. A missing or broken file is logged, with its line, and gives nothing.
std::optional<Json> ReadJsonFile(const std::filesystem::path& path);

}  // namespace quill
