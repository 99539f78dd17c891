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
constexpr std::size_t mostAtOnce = 4;

struct TimedOffer {
  static void Describe(Type<TimedOffer>& type) {
    type.Fields<&TimedOffer::afterLevel, &TimedOffer::toNewBuyers, &TimedOffer::toBuyers>();
  }

  int afterLevel = 0;
  PurchaseType toNewBuyers{}, toBuyers{};  // alike; their names tell the makers who buys
  bool isForNewBuyersOnly = false;
};

const std::vector<TimedOffer>& Offers() {
  static const std::vector<TimedOffer> offers = ReadTable<TimedOffer>("offers");
  return offers;
}

std::string TitleOf(const TimedOffer& offer) { return FindProduct(offer.toNewBuyers)->title; }

// Texts and numbers stand there as JSON.
std::string Key(const TimedOffer& offer, std::string_view what) {
  return fmt::format("pack-offer-{}-{}", TitleOf(offer), what);
}
std::string IdOf(PurchaseType pack) { return std::to_string(static_cast<int>(pack)); }

struct FoundPack {
  PurchaseType pack{};
  Date at;
};

std::optional<FoundPack> FindFound(const TimedOffer& offer) {
  if (const std::string at = Storage::GetString(Key(offer, "activated-at")); at.size() > 2) {
    const bool wasNew = Storage::GetString(Key(offer, "activated-iap-id")) == IdOf(offer.toNewBuyers);
    return FoundPack{wasNew ? offer.toNewBuyers : offer.toBuyers,
                     Date::FromIsoText(at.substr(1, at.size() - 2)).value_or(Date{})};
  }
  // Once, seconds were kept under the pack's own name.
  for (const PurchaseType pack : {offer.toNewBuyers, offer.toBuyers})
    if (const std::string at = Storage::GetString(fmt::format("{}FoundAt", ToString(pack))); !at.empty())
      return FoundPack{pack, {std::atoll(at.c_str()) * Time::ticksPerSecond}};
  return {};
}

// Where the table places them, or the makers, by the packs' titles: their chests may be called so themselves.
std::vector<TimedOffer> OffersOnTheRoad() {
  if (!RemoteData::IapChestsConfig) return Offers();
  std::vector<TimedOffer> placed;
  for (const auto& [name, chest] : *RemoteData::IapChestsConfig) {
    const std::string& pack = chest.PackName.empty() ? name : chest.PackName;
    const auto offer = std::ranges::find(Offers(), pack, &TitleOf);
    if (offer == Offers().end() || LevelChestsConfig::IsKeptFree(chest.Level)) continue;
    placed.push_back(*offer);
    placed.back().afterLevel = chest.Level;
    placed.back().isForNewBuyersOnly = chest.IfNoPurchases;
  }
  return placed;
}

// Nobody is offered what he has.
bool IsNews(const TimedOffer& offer) {
  if (FindFound(offer)) return false;
  if (offer.isForNewBuyersOnly && PlayerProgress::HasBoughtAnything) return false;
  return std::ranges::none_of(FindProduct(offer.toNewBuyers)->Items(), PlayerProgress::Owns);
}

const TimedOffer* OfferOf(PurchaseType pack) {
  const auto found = std::ranges::find_if(
      Offers(), [pack](const TimedOffer& each) { return pack == each.toNewBuyers || pack == each.toBuyers; });
  return found == Offers().end() ? nullptr : &*found;
}

// Where the makers place several chests, the first is enough.
std::optional<TimedOffer> OfferAfter(int level) {
  if (LevelChestsConfig::WasOpened(level)) return {};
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
  Storage::SetString(Key(*offer, "activated-at"), fmt::format("\"{}\"", Date::Now().ToIsoText()));
  Storage::SetString(Key(*offer, "activated-iap-id"), IdOf(pack));
  Found.Raise(pack);
  return pack;
}

std::vector<PurchaseType> TimedOffers::Running() {
  std::vector<FoundPack> running;
  for (const TimedOffer& offer : Offers())
    if (const auto found = FindFound(offer); found && SecondsLeft(found->pack) > 0) running.push_back(*found);
  std::ranges::stable_sort(running, {}, &FoundPack::at);
  if (running.size() > mostAtOnce) running.erase(running.begin(), running.end() - mostAtOnce);
  std::vector<PurchaseType> packs;
  for (const FoundPack& each : running) packs.push_back(each.pack);
  return packs;
}

int TimedOffers::SecondsLeft(PurchaseType pack) {
  const TimedOffer* offer = OfferOf(pack);
  const auto found = offer ? FindFound(*offer) : std::nullopt;
  if (!found || found->pack != pack || PlayerProgress::IsBought(pack)) return 0;
  if (Storage::GetBool(Key(*offer, "purchased"))) return 0;
  return static_cast<int>(std::clamp(found->at + day - Date::Now(), std::chrono::seconds(0), day).count());
}

void TimedOffers::SetBought(PurchaseType pack) {
  if (const TimedOffer* offer = OfferOf(pack)) Storage::SetBool(Key(*offer, "purchased"), true);
}

}  // namespace quill
