#include "game/services/start/google_manager.h"

#include "engine/device/device.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/start/strings.h"

namespace quill {

void GoogleManager::RateUs() {
  Device::OpenLink(Strings::AndroidRateUsLink);
  if (PlayerProgress::Instance()) PlayerProgress::RateUsClicked = true;
}

}  // namespace quill
