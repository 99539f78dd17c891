#include "game/screens/older/ware.h"

#include <numeric>

#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/ui/panels/localizations.h"

namespace quill {

namespace {

const Localizations::OutfitLocalization& TextsOf(const AnyItem& item) {
  static const Localizations::OutfitLocalization none;
  const auto* texts = Localizations::GetOutfitTranslation(ItemOf(item).name);
  return texts ? *texts : none;
}

bool IsItemLocked(const AnyItem& item) {
  return PlayerProgress::OwnershipOf(item) == ItemOwnership::None &&
         LevelSeries::islands.Stars() < ItemOf(item).unlockStarAmount;
}

}  // namespace

std::vector<AnyItem> Ware::DistinctItems() const {
  std::vector<AnyItem> kinds;
  for (const AnyItem& each : items)
    if (std::ranges::count(kinds, each) == 0) kinds.push_back(each);
  return kinds;
}

std::string Ware::Name() const {
  std::string name;
  for (const AnyItem& each : DistinctItems()) {
    const auto times = std::ranges::count(items, each);
    name += (name.empty() ? "" : " + ") + TextsOf(each).Name + (times > 1 ? fmt::format(" x{}", times) : "");
  }
  return name;
}

std::string Ware::Description() const {
  std::string description;
  for (const AnyItem& each : DistinctItems())
    description += (description.empty() ? "" : "\n") + TextsOf(each).Description;
  return description;
}

std::vector<AnyItem> Ware::OwnedItems() const {
  std::vector<AnyItem> owned;
  std::ranges::copy_if(items, std::back_inserter(owned), [](const AnyItem& each) {
    return !std::holds_alternative<Skill*>(each) && PlayerProgress::Owns(each);
  });
  return owned;
}

bool Ware::IsLocked() const { return std::ranges::any_of(items, IsItemLocked); }

bool Ware::CostsGold() const {
  return !IsLocked() &&
         std::ranges::none_of(items, [](const AnyItem& each) { return ItemOf(each).isPremiumItem; });
}

int Ware::Price() const {
  const auto price = CostsGold() ? &GameItem::price : &GameItem::unlockPrice;
  return std::accumulate(items.begin(), items.end(), 0,
                         [=](int sum, const AnyItem& each) { return sum + ItemOf(each).*price; });
}

const Sprite* Ware::Currency() const {
  return Sprites::Find(CostsGold() ? "ui/currency/gold" : "ui/currency/gem");
}

std::string Ware::UnlockCondition() const {
  int needed = 0;
  for (const AnyItem& each : items) needed = std::max(needed, ItemOf(each).unlockStarAmount);
  return fmt::format("{}/{}", LevelSeries::islands.Stars(), needed);
}

int Ware::GoldReward() const {
  int reward = 0;
  for (const AnyItem& each : items)
    if (Armor* const* armor = std::get_if<Armor*>(&each)) reward += (*armor)->goldReward;
  return reward;
}

void ShowPictures(const std::vector<Ref<Image>>& images, const std::vector<AnyItem>& items,
                  bool isGreyedOut) {
  for (std::size_t i = 0; i < images.size(); ++i) {
    images[i]->Object().SetActive(i < items.size());
    if (i < items.size()) images[i]->sprite = Sprites::Find(ItemOf(items[i]).imageRef);
    images[i]->grey = isGreyedOut;
  }
}

}  // namespace quill
