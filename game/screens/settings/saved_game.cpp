#include "game/screens/settings/saved_game.h"

#include "engine/device/device.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/start/remote_config_manager.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"

namespace quill {

void SavedGame::StampVersion() {
  const int version = Device::GetFacts().versionCode;
  if (Storage::GetInt("VersionCode") != version) Storage::SetInt("VersionCode", version);
}

bool SavedGame::TakeOver(const std::string& saveText) {
  if (!Storage::GetDataAndSetSave(saveText)) return false;
  StampVersion();
  if (Storage::HasKey("LangID") && Storage::GetString("LangID") != Localizations::LanguageID)
    Localizations::Init();
  if (PlayerProgress* progress = PlayerProgress::Instance()) progress->ReInitialize();
  RemoteConfigManager::ResetDefaultRCData();
  // That device may not have known of everything he paid for.
  if (Purchases* purchases = Purchases::Instance()) purchases->Open();
  return true;
}

}  // namespace quill
