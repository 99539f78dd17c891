// Writes the pulls that win a level into the level's own file, and leaves the rest of its text alone.
#pragma once

#include <string>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

// One entry for each stage. The text comes back as it was where it has no such stages.
std::string WithPulls(const std::string& level, const std::vector<std::vector<Vec2>>& stages);

bool WritePulls(const std::string& level, const std::vector<std::vector<Vec2>>& stages);

}  // namespace quill
