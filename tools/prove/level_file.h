// Writes the pulls that win a level into the level's file and leaves the rest of its text unchanged.
#pragma once

#include <string>
#include <vector>

#include "engine/data/vec2.h"

namespace quill {

// `stages` has one entry per stage. Returns the text unchanged if the level has fewer stages.
std::string LevelTextWithPulls(const std::string& level, const std::vector<std::vector<Vec2>>& stages);

bool WritePulls(const std::string& level, const std::vector<std::vector<Vec2>>& stages);

}  // namespace quill
