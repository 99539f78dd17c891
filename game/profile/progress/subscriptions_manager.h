// The members' club.
#pragma once

#include "engine/time/date.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/save/storage.h"

namespace quill::SubscriptionsManager {

inline bool IsVIP() { return Storage::GetBool("activeVIP"); }
inline void Join() { Storage::SetBool("activeVIP", true); }

// Members find a chest every day.
inline bool HasChest() {
  return IsVIP() && Date::FromShortText(Storage::GetString("VipChestTime")) < Date::Now().Midnight();
}
inline void TakeChest() { Storage::SetString("VipChestTime", Date::Now().ToShortText()); }

inline bool IsOnOffer() {
  const auto& settings = RemoteData::SubscriptionSettings;
  return settings && settings->SubscriptionsEnabled && !IsVIP();
}

// The very first screen may be the offer to join.
inline bool CanShowSubscriptionMenuAtStart() {
  const auto& intro = RemoteData::IntroData;
  return IsOnOffer() && intro && intro->ShowSubscriptionWindow;
}

}  // namespace quill::SubscriptionsManager
