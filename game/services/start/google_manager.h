// The way to the game's page in the store.
#pragma once

namespace quill::GoogleManager {

void RateUs();  // opens the page, and the map asks no more

}  // namespace quill::GoogleManager
