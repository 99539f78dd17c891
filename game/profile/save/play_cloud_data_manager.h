// The player's save in the cloud. Nobody can sign in yet: every request ends at once and without a save.
#pragma once

#include <functional>
#include <string>

namespace quill::PlayCloudDataManager {

// Signs in without asking the player; one of the two is called.
inline void Init(std::function<void()> /*onSuccess*/, std::function<void()> onFail) { onFail(); }
// Hands over the save that shall take the place of this one; the empty text keeps it.
inline void LoadFromCloud(std::function<void(std::string saveText)> afterLoad, bool /*openPopups*/) {
  afterLoad("");
}

}  // namespace quill::PlayCloudDataManager
