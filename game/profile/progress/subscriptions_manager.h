// The members' club.
#pragma once

#include "game/base/calendar.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/save/storage.h"

namespace quill::SubscriptionsManager {

inline bool IsVIP() { return Storage::GetBool("activeVIP"); }
inline void Join() { Storage::SetBool("activeVIP", true); }

// Members find a chest every day.
inline bool HasChest() {
  return IsVIP() && Calendar::FromText(Storage::GetString("VipChestTime")) < Calendar::Today();
}
inline void TakeChest() { Storage::SetString("VipChestTime", Calendar::ToText(Calendar::Today())); }

// The very first screen may be the offer to join.
inline bool CanShowSubscriptionMenuAtStart() {
  const auto& settings = RemoteData::SubscriptionSettings;
  const auto& intro = RemoteData::IntroData;
  return settings && settings->SubscriptionsEnabled && intro && intro->ShowSubscriptionWindow && !IsVIP();
}

}  // namespace quill::SubscriptionsManager
