// Replaces this device's save with the one from the cloud, if the player wants that.
#pragma once

#include "game/services/phone/play_cloud_data_manager.h"

namespace quill::SavedGame {

void StampVersion();  // writes the app's version into the save
// Continues with the game that the player has chosen, and adds what was paid for in the other one. Returns
// true if the chosen game is the one from the cloud.
bool ContinueWith(const PlayCloudDataManager::LoadedSave& cloud);

}  // namespace quill::SavedGame
