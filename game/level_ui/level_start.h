// Whatever is shown over a level waits until the level stands.
#pragma once

#include "game/levels/level_progression.h"

namespace quill {

// At once if it stands already; never when there is no level.
template <class T>
void OnceLevelStands(T& component, void (T::*action)()) {
  LevelProgression* level = LevelProgression::Instance();
  if (!level) return;
  if (level->IsInitialized)
    (component.*action)();
  else
    level->levelInitialized.Add(&component, action);
}

}  // namespace quill
