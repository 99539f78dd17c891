#include "game/services/start/about_us_controller.h"

#include "engine/device/device.h"

namespace quill {

std::string AboutUsController::GetVersionCode() { return std::to_string(Device::GetFacts().versionCode); }

}  // namespace quill
