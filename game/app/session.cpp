#include "game/app/session.h"

#include <SDL2/SDL.h>

#include <cstdlib>

#include "engine/assets/folders.h"
#include "engine/assets/scenes.h"
#include "engine/data/json.h"
#include "engine/device/consent.h"
#include "engine/device/device.h"
#include "engine/device/preferences.h"
#include "engine/device/store.h"
#include "engine/object/world.h"
#include "engine/physics/layers.h"
#include "game/profile/save/storage.h"
#include "game/screens/offers/store_question.h"
#include "game/screens/settings/privacy_panels.h"
#include "game/services/phone/game_notification_manager.h"
#include "game/services/phone/play_cloud_data_manager.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill::Session {

namespace {

Json ReadDeviceDescription(bool usesSystemLanguage) {
  Json script = ReadJsonFile(AssetsFolder() / "data/device.json").value_or(Json());
  SDL_Locale* system = usesSystemLanguage ? SDL_GetPreferredLocales() : nullptr;
  if (system && system->language) script["facts"]["language"] = system->language;
  SDL_free(system);
  return script;
}

void SaveToCloud() { PlayCloudDataManager::TrySaveToCloud(Storage::GetSavedData()); }

}  // namespace

void Open(const Options& options) {
  if (const auto layers = ReadJsonFile(AssetsFolder() / "data/layers.json"))
    Layers::SetCollisionTable(*layers);
  Preferences::Open(options.dataFolder / "preferences.json");
  Device::Open(ReadDeviceDescription(options.usesSystemLanguage), options.dataFolder);
  Consent::SetFormScreen(&GDPR::AskForConsent);
  Store::SetConfirmationDialog(&StoreQuestion::AskToConfirmPurchase);
  GameNotificationManager::translate = [](std::string_view id, std::string_view english) {
    return Localizations::GetTranslation(id, english);
  };
  GameNotificationManager::tapped.Add([](NotificationType) {
    if (ScenesLoader::IsInGame()) ScenesLoader::LoadScene(Scene::MainMenu, false);
  });
  ScenesLoader::OnSceneLoaded.Add(SaveToCloud);
  Purchases::Bought.Add([](PurchaseType) { SaveToCloud(); });
  Storage::Init();
  PlayCloudDataManager::BeginStart();
  Localizations::Init();
  Scenes::Load("GDPRScene");
}

void Close() {
  World::Broadcast(Hook::Quit, [](Component& component) { component.OnQuit(); });
  Storage::ForceSave();
  World::Reset();
}

std::filesystem::path DefaultDataFolder() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data)
    return std::filesystem::path(data) / "quillfire";
  const char* home = std::getenv("HOME");
  return std::filesystem::path(home ? home : ".") / ".local/share/quillfire";
}

}  // namespace quill::Session
