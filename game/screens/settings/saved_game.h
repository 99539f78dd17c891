// A save from another device takes the place of this one's, or doesn't.
#pragma once

#include "game/services/phone/play_cloud_data_manager.h"

namespace quill::SavedGame {

void StampVersion();  // of the game that writes it
// Goes on with the game that the player has chosen. Whatever was paid for in the other one comes along. True
// when it is the cloud's.
bool GoOnWith(const PlayCloudDataManager::Found& cloud);

}  // namespace quill::SavedGame
