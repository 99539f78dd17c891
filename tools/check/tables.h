// Checks the tables and settings under assets/data: that the fields, items, levels and templates they name
// exist, and that code reads each of their keys.
#pragma once

#include <vector>

#include "engine/object/template.h"

namespace quill {

void CheckTablesAndSettings(const std::vector<const Template*>& templates);

}  // namespace quill
