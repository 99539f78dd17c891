// Reads tables of comma-separated values. The first line names the fields.
#pragma once

#include <filesystem>
#include <vector>

#include "engine/data/json.h"

namespace quill {

// Returns one object per row. Numbers, true and false are converted and empty cells are left out. A column
// "Gold.x" sets the field "x" of the object "Gold". Columns whose name begins with '#' are notes for people
// and are skipped. Logs an error if the file can't be opened.
std::vector<Json> ReadCsvFile(const std::filesystem::path& path);

}  // namespace quill
