// Lays sprites side by side on a few large pages.
#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "tools/bake/sheet.h"

namespace quill::bake {

// Writes NAME-0.zst … into the folder; gives {"pages":[…], "sprites":{…}} with page numbers from 0.
nlohmann::ordered_json WritePages(const std::filesystem::path& folder, const std::string& name,
                                  const std::vector<Picture>& pictures);

}  // namespace quill::bake
