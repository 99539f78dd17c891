// What the tables and settings under assets/data name: fields, items, levels, templates, and keys that code
// asks for.
#pragma once

namespace quill {

void CheckTables();

}  // namespace quill
