// Opens the game's page in the store.
#pragma once

namespace quill::GoogleManager {

void RateUs();  // afterwards, the map no longer asks for a rating

}  // namespace quill::GoogleManager
