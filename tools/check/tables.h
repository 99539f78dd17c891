// What the tables and settings under assets/data name: fields, items, levels, templates, and keys that code
// asks for.
#pragma once

#include <vector>

#include "engine/object/template.h"

namespace quill {

void CheckTables(const std::vector<const Template*>& templates);

}  // namespace quill
