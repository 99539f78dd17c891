#include "game/profile/save/save_keeper.h"

#include "game/profile/save/storage.h"

namespace quill {

COMPONENT(SaveKeeper);

void SaveKeeper::OnFocus(bool hasFocus) {
  if (!hasFocus) Storage::ForceSave();
}
void SaveKeeper::OnPause(bool paused) {
  if (paused) Storage::ForceSave();
}

}  // namespace quill
