// Tables as comma-separated values: the first line names the fields.
#pragma once

#include <filesystem>
#include <vector>

#include "engine/data/json.h"

namespace quill {

// One object a row. Numbers, true and false are read as such, empty cells are left out, "Gold.x" is a field
// of the record "Gold", and columns whose name begins with '#' are for human readers. A missing file is
// logged.
std::vector<Json> ReadCsvFile(const std::filesystem::path& path);

}  // namespace quill
