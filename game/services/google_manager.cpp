#include "game/services/google_manager.h"

#include "engine/device/device.h"
#include "game/persistence/player_progress.h"
#include "game/services/strings.h"

namespace quill {

void GoogleManager::RateUs() {
  Device::OpenLink(Strings::AndroidRateUsLink);
  if (PlayerProgress::Instance()) PlayerProgress::RateUsClicked = true;
}

}  // namespace quill
