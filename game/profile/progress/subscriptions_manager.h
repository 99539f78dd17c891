// The VIP membership.
#pragma once

#include "engine/time/date.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/save/storage.h"

namespace quill::SubscriptionsManager {

inline constexpr Storage::Flag isMember{"activeVIP"};
inline constexpr Storage::Text lastChest{"VipChestTime"};  // a date without time

inline bool IsVIP() { return isMember; }
inline void Join() { isMember = true; }

// Members get one chest a day. Don't replace `!=` by `<`: if the clock was wrong once, the chest could be
// gone for years.
inline bool HasChest() { return IsVIP() && Date::FromShortText(lastChest.Get()) != Date::Now().Midnight(); }
inline void TakeChest() { lastChest = Date::Now().ToShortText(); }

inline bool IsForSale() {
  const auto& settings = RemoteData::SubscriptionSettings;
  return settings && settings->SubscriptionsEnabled && !IsVIP();
}

// Whether the first launch begins with the membership offer.
inline bool CanShowSubscriptionMenuAtStart() {
  const auto& intro = RemoteData::IntroData;
  return IsForSale() && intro && intro->ShowSubscriptionWindow;
}

}  // namespace quill::SubscriptionsManager
