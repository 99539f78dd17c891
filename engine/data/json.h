// The JSON type used throughout the game. Objects keep the order of their keys.
#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <optional>

namespace quill {

using Json = nlohmann::ordered_json;

// Reads a JSON file, which may have comments. Logs an error and returns no value if it is missing or invalid.
std::optional<Json> ReadJsonFile(const std::filesystem::path& path);

}  // namespace quill
