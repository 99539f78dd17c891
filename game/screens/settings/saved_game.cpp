#include "game/screens/settings/saved_game.h"

#include "engine/device/device.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/start/permissions_manager.h"
#include "game/services/start/remote_config_manager.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"

namespace quill {

void SavedGame::StampVersion() {
  const int version = Device::GetFacts().versionCode;
  if (Storage::versionCode != version) Storage::versionCode = version;
}

bool SavedGame::ContinueWith(const PlayCloudDataManager::LoadedSave& cloud) {
  if (cloud.save.empty()) return false;
  const std::string paidHere = Purchases::paidOrders;
  const bool isTaken = cloud.replacesLocal && Storage::GetDataAndSetSave(cloud.save);
  PlayCloudDataManager::AllowUploadsAfterLoading(cloud);
  if (!isTaken) {
    Purchases::ImportOrders(Storage::GetStringOfSavedGame(cloud.save, Purchases::paidOrders.key));
    return false;
  }
  StampVersion();
  if (Localizations::chosenLanguage.Exists() &&
      Localizations::chosenLanguage.Get() != Localizations::LanguageID)
    Localizations::Init();
  if (PlayerProgress* progress = PlayerProgress::Instance()) progress->ReInitialize();
  Purchases::ImportOrders(paidHere);  // writes the new save for the first time, including the purchases
  RemoteConfigManager::ResetDefaultRCData();
  // The save may come from another phone, whose permission doesn't apply here.
  if (PermissionsManager::notificationsEnabled && PermissionsManager::DoesDeviceAsk())
    PermissionsManager::AskForNotificationsPermission();
  // Early versions saved no list of purchases, but the store knows all permanent ones.
  if (Purchases* purchases = Purchases::Instance()) purchases->Open();
  return true;
}

}  // namespace quill
