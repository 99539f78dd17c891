// Whether ads are shown, or the player has paid to remove them.
#pragma once

#include "game/profile/save/storage.h"

namespace quill::PurchaiseIAP {

inline constexpr Storage::Flag hasNoAds{"status_noads"};
inline bool IsAdsEnabled() { return !hasNoAds; }
inline void BuyNoAds() { hasNoAds = true; }

}  // namespace quill::PurchaiseIAP
