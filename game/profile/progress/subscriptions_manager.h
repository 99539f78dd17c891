// The members' club.
#pragma once

#include "engine/time/date.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/save/storage.h"

namespace quill::SubscriptionsManager {

inline constexpr Storage::Flag isMember{"activeVIP"};
inline constexpr Storage::Text lastChest{"VipChestTime"};  // its day

inline bool IsVIP() { return isMember; }
inline void Join() { isMember = true; }

// Members find a chest every day. Not "before today": a clock that was wrong once would keep it for years.
inline bool HasChest() { return IsVIP() && Date::FromShortText(lastChest.Get()) != Date::Now().Midnight(); }
inline void TakeChest() { lastChest = Date::Now().ToShortText(); }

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
