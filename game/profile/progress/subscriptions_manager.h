// The members' club.
#pragma once

#include "game/profile/save/storage.h"

namespace quill::SubscriptionsManager {

inline bool IsVIP() { return Storage::GetBool("activeVIP"); }

}  // namespace quill::SubscriptionsManager
