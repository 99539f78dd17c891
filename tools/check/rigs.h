// Checks the figure files under assets/rigs.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/object/template.h"

namespace quill {

// Returns true if all figures can be read. Call this before reading templates. Otherwise thousands of them
// would report the same broken clip.
bool CheckFigureFiles();

// Checks what the figure reader ignores. Many figures share the clips of a rig, and none of them has all the
// parts, pictures and methods that these clips name, so each name only has to exist somewhere.
void CheckRigs(const std::vector<const Template*>& templates,
               const std::set<std::string, std::less<>>& sprites);

}  // namespace quill
