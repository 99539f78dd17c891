// Packs sprites into texture atlas pages.
#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "tools/bake/sheet.h"

namespace quill::bake {

// Writes the pages NAME-0.zst, NAME-1.zst, … into the folder. Returns {"pages": […], "sprites": {…}}, with
// page numbers counted from 0.
nlohmann::ordered_json WritePages(const std::filesystem::path& folder, const std::string& name,
                                  const std::vector<Picture>& pictures);

}  // namespace quill::bake
