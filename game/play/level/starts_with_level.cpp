#include "game/play/level/starts_with_level.h"

#include "game/play/level/level_progression.h"

namespace quill {

void StartsWithLevel::OnEnable() {
  if (!IsInited) LevelProgression::OnceInitialized(*this, &StartsWithLevel::Activate);
}

void StartsWithLevel::Activate() {
  if (IsInited || !Object().ActiveInHierarchy()) return;
  Init();
  IsInited = true;
}

}  // namespace quill
