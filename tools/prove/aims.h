// Whether each stage wants an aim of its own: the pulls that people fall back on are tried on all of them.
#pragma once

#include "game/devtools/driver.h"
#include "tools/prove/inspection.h"

namespace quill {

// A table by pull and island; before it one by stage, if wanted, so that whoever builds a level sees what
// wins it.
void CompareAims(Driver& game, const Levels& levels, std::size_t atOnce, bool stageByStage);

}  // namespace quill
