// Opens the game's page in the store.
#pragma once

namespace quill::GoogleManager {

void RateUs();  // also stops the map from asking for a rating

}  // namespace quill::GoogleManager
