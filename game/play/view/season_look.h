// Replaces the sprites of ground, structures, decorations and enemies with those of a season. Levels and
// templates always use season 1's names.
#pragma once

namespace quill {

void ApplySeasonLook(int season);  // `season` counts from 1

}  // namespace quill
