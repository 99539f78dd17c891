// Whether the player wants to see ads, or has paid for seeing none.
#pragma once

#include "game/profile/save/storage.h"

namespace quill::PurchaiseIAP {

inline bool IsAdsEnabled() { return !Storage::GetBool("status_noads"); }
inline void BuyNoAds() { Storage::SetBool("status_noads", true); }

}  // namespace quill::PurchaiseIAP
