#include "game/services/strings.h"

#include "engine/device/device.h"
#include "game/persistence/player_progress.h"

namespace quill {

std::string AboutUsController::GetVersionCode() { return std::to_string(Device::GetFacts().versionCode); }

void GoogleManager::RateUs() {
  Device::OpenLink(Strings::AndroidRateUsLink);
  if (PlayerProgress::Instance()) PlayerProgress::RateUsClicked = true;
}

}  // namespace quill
