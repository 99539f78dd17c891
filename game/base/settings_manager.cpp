#include "game/base/settings_manager.h"

#include "engine/device/device.h"

namespace quill {

COMPONENT(SettingsManager);

void SettingsManager::InitManager() { Device::SetKeepAwake(true); }
void SettingsManager::OnFocus(bool hasFocus) { Device::SetKeepAwake(hasFocus); }
void SettingsManager::OnPause(bool paused) { Device::SetKeepAwake(!paused); }
void SettingsManager::OnQuit() { Device::SetKeepAwake(false); }

}  // namespace quill
