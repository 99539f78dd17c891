#include "game/services/store/timed_offers.h"

#include <algorithm>
#include <cstdlib>

#include "engine/object/fields.h"
#include "engine/time/date.h"
#include "game/profile/catalogue/data_assets.h"
#include "game/profile/progress/level_chests_config.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/store/products.h"

namespace quill {

namespace {

constexpr std::chrono::seconds day = std::chrono::days(1);
constexpr std::size_t maxOffers = 4;

struct TimedOffer {
  static void Describe(Type<TimedOffer>& type) {
    type.AddFields<&TimedOffer::afterLevel, &TimedOffer::toNewBuyers, &TimedOffer::toBuyers>();
  }

  int afterLevel = 0;
  // The same pack under two ids, so that sales to first-time buyers are counted separately.
  PurchaseType toNewBuyers{}, toBuyers{};
  bool isForNewBuyersOnly = false;
};

const std::vector<TimedOffer>& Offers() {
  static const std::vector<TimedOffer> offers = ReadTable<TimedOffer>("offers");
  return offers;
}

std::string TitleOf(const TimedOffer& offer) { return FindProduct(offer.toNewBuyers)->title; }

// The key of a value in the save. Values are saved as JSON, so texts and dates are in quotes.
std::string Key(const TimedOffer& offer, std::string_view what) {
  return fmt::format("pack-offer-{}-{}", TitleOf(offer), what);
}
std::string IdOf(PurchaseType pack) { return std::to_string(static_cast<int>(pack)); }

struct FoundPack {
  PurchaseType pack{};
  Date at;
};

// The pack that the player found in the chest of this offer, if that chest has been opened.
std::optional<FoundPack> FoundPackOf(const TimedOffer& offer) {
  if (const std::string at = Storage::GetString(Key(offer, "activated-at")); at.size() > 2) {
    const bool wasNew = Storage::GetString(Key(offer, "activated-iap-id")) == IdOf(offer.toNewBuyers);
    return FoundPack{wasNew ? offer.toNewBuyers : offer.toBuyers,
                     Date::FromIsoText(at.substr(1, at.size() - 2)).value_or(Date{})};
  }
  // Earlier versions saved the time in seconds, under the name of the pack.
  for (const PurchaseType pack : {offer.toNewBuyers, offer.toBuyers})
    if (const std::string at = Storage::GetString(fmt::format("{}FoundAt", ToString(pack))); !at.empty())
      return FoundPack{pack, {std::atoll(at.c_str()) * Time::ticksPerSecond}};
  return {};
}

// The offers with the levels at which they are found. The remote configuration can replace the table. It
// gives a pack's title in `PackName` or, if that is empty, as the name of the chest.
std::vector<TimedOffer> OffersPlacedOnMap() {
  if (!RemoteData::IapChestsConfig) return Offers();
  std::vector<TimedOffer> placed;
  for (const auto& [name, chest] : *RemoteData::IapChestsConfig) {
    const std::string& pack = chest.PackName.empty() ? name : chest.PackName;
    const auto offer = std::ranges::find(Offers(), pack, &TitleOf);
    if (offer == Offers().end() || LevelChestsConfig::NeverHasVideoChest(chest.Level)) continue;
    placed.push_back(*offer);
    placed.back().afterLevel = chest.Level;
    placed.back().isForNewBuyersOnly = chest.IfNoPurchases;
  }
  return placed;
}

// False if the player has found the offer before or owns any of its items.
bool IsAvailable(const TimedOffer& offer) {
  if (FoundPackOf(offer)) return false;
  if (offer.isForNewBuyersOnly && PlayerProgress::HasBoughtAnything) return false;
  return std::ranges::none_of(FindProduct(offer.toNewBuyers)->Items(), PlayerProgress::Owns);
}

const TimedOffer* OfferOf(PurchaseType pack) {
  const auto found = std::ranges::find_if(
      Offers(), [pack](const TimedOffer& each) { return pack == each.toNewBuyers || pack == each.toBuyers; });
  return found == Offers().end() ? nullptr : &*found;
}

// If the remote configuration places several chests after this level, only the first one counts.
std::optional<TimedOffer> OfferAfter(int level) {
  if (LevelChestsConfig::WasChestOpened(level)) return {};
  for (const TimedOffer& each : OffersPlacedOnMap())
    if (each.afterLevel == level) return IsAvailable(each) ? std::optional(each) : std::nullopt;
  return {};
}

}  // namespace

bool IsChestOfferedAfter(int level) {
  return LevelChestsConfig::FindChestToOpen(level) || LevelChestsConfig::FindVideoChest(level) ||
         OfferAfter(level);
}

PurchaseType TimedOffers::OpenChest(int level) {
  const std::optional<TimedOffer> offer = OfferAfter(level);
  if (!offer) return PurchaseType::NotDefined;
  const PurchaseType pack = PlayerProgress::HasBoughtAnything ? offer->toBuyers : offer->toNewBuyers;
  Storage::SetString(Key(*offer, "activated-at"), fmt::format("\"{}\"", Date::Now().ToIsoText()));
  Storage::SetString(Key(*offer, "activated-iap-id"), IdOf(pack));
  Found.Raise(pack);
  return pack;
}

bool TimedOffers::Includes(PurchaseType product) { return OfferOf(product) != nullptr; }

std::vector<PurchaseType> TimedOffers::Running() {
  std::vector<FoundPack> running;
  for (const TimedOffer& offer : Offers())
    if (const auto found = FoundPackOf(offer); found && SecondsLeft(found->pack) > 0)
      running.push_back(*found);
  std::ranges::stable_sort(running, {}, &FoundPack::at);
  if (running.size() > maxOffers) running.erase(running.begin(), running.end() - maxOffers);
  std::vector<PurchaseType> packs;
  for (const FoundPack& each : running) packs.push_back(each.pack);
  return packs;
}

int TimedOffers::SecondsLeft(PurchaseType pack) {
  const TimedOffer* offer = OfferOf(pack);
  const auto found = offer ? FoundPackOf(*offer) : std::nullopt;
  if (!found || found->pack != pack || PlayerProgress::IsBought(pack)) return 0;
  if (Storage::GetBool(Key(*offer, "purchased"))) return 0;
  return static_cast<int>(std::clamp(found->at + day - Date::Now(), std::chrono::seconds(0), day).count());
}

void TimedOffers::SetBought(PurchaseType pack) {
  if (const TimedOffer* offer = OfferOf(pack)) Storage::SetBool(Key(*offer, "purchased"), true);
}

}  // namespace quill
