#include "game/services/store/products.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/time/date.h"
#include "game/profile/catalogue/data_assets.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/rewards_receiver.h"

namespace quill {

void Product::Describe(Type<Product>& type) {
  type.AddFields<&Product::type, &Product::id, &Product::kind, &Product::family, &Product::price,
                 &Product::gold, &Product::gems, &Product::noAds, &Product::items, &Product::oldPriceOf,
                 &Product::discount, &Product::afterLevel, &Product::picture, &Product::title,
                 &Product::yours>();
}

std::vector<std::string> Product::ItemNames() const {
  constexpr std::string_view between = "; ";
  std::vector<std::string> names;
  for (std::size_t from = 0; from < items.size();) {
    const std::size_t to = std::min(items.find(between, from), items.size());
    names.push_back(items.substr(from, to - from));
    from = to + between.size();
  }
  return names;
}

std::vector<AnyItem> Product::Items() const {
  std::vector<AnyItem> found;
  for (const std::string& name : ItemNames())
    if (const auto item = RewardsReceiver::FindItem(name)) found.push_back(*item);
  return found;
}

int Product::Gems() const {
  // The store doesn't tell which button was pressed. If several sell this product, the best offer counts.
  int most = 0;
  for (const auto& [number, button] : GemButtons())
    for (const GemOffer& each : {button.usual, button.sale})
      if (each.product == type) most = std::max(most, each.gems);
  return most > 0 ? most : gems;
}

bool Product::IsForSale() const {
  const std::vector<AnyItem> contents = Items();
  const bool hasPets = !contents.empty() && std::holds_alternative<Pet*>(contents[0]);
  if (hasPets && !PlayerProgress::PrincessSaved) return false;
  // The second launch introduces this pack.
  if (type == PurchaseType::AssaultPack && !PlayerProgress::hasStartedBefore) return false;
  return !PlayerProgress::IsBought(type) && LevelSeries::islands.HighestWon() >= afterLevel;
}

const std::vector<Product>& AllProducts() {
  static const std::vector<Product> products = ReadTable<Product>("products");
  return products;
}

const Product* FindProduct(PurchaseType type) {
  for (const Product& each : AllProducts())
    if (each.type == type) return &each;
  return nullptr;
}

const Product* FindProduct(std::string_view id) {
  for (const Product& each : AllProducts())
    if (each.id == id) return &each;
  return nullptr;
}

std::vector<PurchaseType> PacksForSale(PackFamily family) {
  std::vector<PurchaseType> packs;
  for (const Product& each : AllProducts())
    if (each.family == family && each.IsForSale()) packs.push_back(each.type);
  return packs;
}

std::vector<PurchaseType> PacksWith(const AnyItem& item) {
  const bool isPiece = std::holds_alternative<Armor*>(item);
  if (PlayerProgress::Owns(item) && !isPiece) return {};
  const Product* familyPack = nullptr;
  std::vector<const Product*> around;
  for (const Product& each : AllProducts()) {
    if (each.kind != ProductKind::NonConsumable) continue;
    const std::vector<AnyItem> items = each.Items();
    if (std::ranges::find(items, item) == items.end() || !each.IsForSale()) continue;
    if (each.BelongsToPackFamily()) familyPack = &each;
    if (each.title.empty()) around.push_back(&each);
  }
  std::ranges::reverse(around);  // the table lists the richer pack first; here it comes last
  std::vector<PurchaseType> packs;
  if (familyPack) packs.push_back(familyPack->type);
  if (familyPack && around.size() > 1) around.erase(around.begin());
  for (const Product* each : around) packs.push_back(each->type);
  return packs;
}

std::map<std::string, GemButton> GemButtons() {
  using enum PurchaseType;
  std::map<std::string, GemButton> buttons{{"1", {{CrystalsFor2}}},
                                           {"2", {{CrystalsFor5}}},
                                           {"3", {{CrystalsFor10}, {CrystalsFor10DSC}}},
                                           {"4", {{CrystalsFor15}}},
                                           {"5", {{CrystalsFor20}, {CrystalsFor20DSC}}},
                                           {"6", {{CrystalsFor30}}}};
  const auto change = [](GemOffer& offer, const CrystalPurchaseShopConfig& remote) {
    if (const Product* product = FindProduct(remote.IapType)) offer.product = product->type;
    if (remote.CrystalsCount > 0) offer.gems = remote.CrystalsCount;
  };
  auto [changes, sale3, sale5] = RemoteData::CrystalsShopConfig.value_or(CrystalsShopConfig());
  for (auto& [number, button] : buttons) {
    auto& [usual, sale, isOnSale, discount] = button;
    usual.gems = FindProduct(usual.product)->gems;
    change(usual, changes[number]);
    if (sale.product == NotDefined) continue;
    sale.gems = usual.gems;
    discount = fmt::format("-{}%", FindProduct(sale.product)->discount);
    const auto& remoteSale = number == "3" ? sale3 : sale5;
    isOnSale = remoteSale || Date::Now().IsWeekend();
    if (!remoteSale) continue;
    change(sale, *remoteSale);
    if (!remoteSale->Discount.empty()) discount = remoteSale->Discount;
  }
  return buttons;
}

}  // namespace quill
