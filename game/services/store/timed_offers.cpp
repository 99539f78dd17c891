#include "game/services/store/timed_offers.h"

#include <algorithm>
#include <cstdlib>

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "game/profile/catalogue/data_assets.h"
#include "game/profile/progress/level_chests_config.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/store/products.h"

namespace quill {

namespace {

constexpr std::int64_t day = 24 * 60 * 60;
constexpr std::size_t mostAtOnce = 4;

struct TimedOffer {
  static void Describe(Type<TimedOffer>& type) {
    type.Field("afterLevel", &TimedOffer::afterLevel);
    type.Field("toNewBuyers", &TimedOffer::toNewBuyers);
    type.Field("toBuyers", &TimedOffer::toBuyers);
  }

  int afterLevel = 0;
  PurchaseType toNewBuyers{}, toBuyers{};  // alike; their names tell the makers who buys
  bool isForNewBuyersOnly = false;
};

const std::vector<TimedOffer>& Offers() {
  static const std::vector<TimedOffer> offers = ReadTable<TimedOffer>("offers");
  return offers;
}

std::int64_t Now() { return Time::LocalTicks() / Time::ticksPerSecond; }

std::string FoundAtKey(PurchaseType pack) { return fmt::format("{}FoundAt", ToString(pack)); }
std::int64_t FoundAt(PurchaseType pack) {
  return std::atoll(Storage::GetString(FoundAtKey(pack)).c_str());  // 0 when it never was
}

// Where the table places them, or the makers, by the packs' titles.
std::vector<TimedOffer> OffersOnTheRoad() {
  if (!RemoteData::IapChestsConfig) return Offers();
  std::vector<TimedOffer> placed;
  for (TimedOffer each : Offers()) {
    const auto chest = RemoteData::IapChestsConfig->find(FindProduct(each.toNewBuyers)->title);
    if (chest == RemoteData::IapChestsConfig->end() || LevelChestsConfig::IsKeptFree(chest->second.Level))
      continue;
    each.afterLevel = chest->second.Level;
    each.isForNewBuyersOnly = chest->second.IfNoPurchases;
    placed.push_back(each);
  }
  return placed;
}

// Nobody is offered what he has.
bool IsNews(const TimedOffer& offer) {
  if (FoundAt(offer.toNewBuyers) || FoundAt(offer.toBuyers)) return false;
  if (offer.isForNewBuyersOnly && PlayerProgress::HasBoughtAnything) return false;
  return std::ranges::none_of(FindProduct(offer.toNewBuyers)->Items(), [](const AnyItem& each) {
    return PlayerProgress::OwnershipOf(each) == ItemOwnership::Owned;
  });
}

std::optional<TimedOffer> OfferAfter(int level) {
  for (const TimedOffer& each : OffersOnTheRoad())
    if (each.afterLevel == level && IsNews(each)) return each;
  return {};
}

}  // namespace

bool ChestWaitsAfter(int level) {
  return LevelChestsConfig::FindChestToOpen(level) || LevelChestsConfig::FindVideoChest(level) ||
         OfferAfter(level);
}

PurchaseType TimedOffers::Find(int level) {
  const std::optional<TimedOffer> offer = OfferAfter(level);
  if (!offer) return PurchaseType::NotDefined;
  const PurchaseType pack = PlayerProgress::HasBoughtAnything ? offer->toBuyers : offer->toNewBuyers;
  Storage::SetString(FoundAtKey(pack), std::to_string(Now()));
  Found().Raise(pack);
  return pack;
}

Event<PurchaseType>& TimedOffers::Found() {
  static Event<PurchaseType> event;
  return event;
}

std::vector<PurchaseType> TimedOffers::Running() {
  std::vector<PurchaseType> running;
  for (const TimedOffer& offer : Offers())
    for (const PurchaseType pack : {offer.toNewBuyers, offer.toBuyers})
      if (SecondsLeft(pack) > 0) running.push_back(pack);
  std::stable_sort(running.begin(), running.end(),
                   [](PurchaseType a, PurchaseType b) { return FoundAt(a) < FoundAt(b); });
  if (running.size() > mostAtOnce) running.erase(running.begin(), running.end() - mostAtOnce);
  return running;
}

int TimedOffers::SecondsLeft(PurchaseType pack) {
  if (PlayerProgress::IsBought(pack)) return 0;
  return static_cast<int>(std::clamp<std::int64_t>(FoundAt(pack) + day - Now(), 0, day));
}

}  // namespace quill
