// The store where real money buys things.
#pragma once

#include "game/profile/save/storage.h"

namespace quill::PurchaiseIAP {

inline bool IsAdsEnabled() { return !Storage::GetBool("status_noads"); }
inline void BuyNoAds() { Storage::SetBool("status_noads", true); }
inline bool IsInitialized() { return true; }  // nothing is sold yet

}  // namespace quill::PurchaiseIAP
