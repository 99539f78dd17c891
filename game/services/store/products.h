// All products sold for real money, and their contents. The table is assets/data/economy/products.csv.
#pragma once

#include <map>

#include "engine/assets/names.h"
#include "game/profile/catalogue/purchase_type.h"
#include "game/profile/progress/grant.h"

namespace quill {

NAMED_ENUM(ProductKind, Consumable, NonConsumable, Subscription)

// Groups of packs that are always for sale and have their own titles. `None`: packs for a single item, and
// those found on the map.
NAMED_ENUM(PackFamily, None, Standard, Nuke, Pets)

struct Product {
  static void Describe(Type<Product>& type);

  PurchaseType type{};
  std::string id;  // product id in the store
  ProductKind kind{};
  PackFamily family{};
  double price = 0;  // in dollars; used until the store has reported the real price
  int gold = 0, gems = 0;
  bool noAds = false;
  std::string items;          // names, separated by "; "
  PurchaseType oldPriceOf{};  // the product whose price is shown as the price before the discount
  int discount = 0;           // percent
  int afterLevel = 0;         // for sale once this level is won
  SpriteName picture;
  TextId title, yours;

  std::vector<std::string> ItemNames() const;
  std::vector<AnyItem> Items() const;
  int Gems() const;  // as many as the gem shop offers, if it sells this product
  bool IsForSale() const;
  bool BelongsToPackFamily() const { return family != PackFamily::None; }
};

const std::vector<Product>& AllProducts();
const Product* FindProduct(PurchaseType type);
const Product* FindProduct(std::string_view id);

std::vector<PurchaseType> PacksForSale(PackFamily family);

// The packs to offer for an item, at most two: the `PackFamily` pack that contains the item, and the packs
// that sell only this item. If that makes three packs, the smaller single-item pack is left out. Empty if the
// player owns the item, except for armor, since the rest of the set may be missing.
std::vector<PurchaseType> PacksWith(const AnyItem& item);

struct GemOffer {
  PurchaseType product{};
  int gems = 0;
};

// What a button of the gem shop sells. The remote settings can change all of this.
struct GemButton {
  GemOffer usual, sale;   // `sale` costs less; not all buttons have one
  bool isOnSale = false;  // today
  std::string discount;   // text of the badge during the sale
};

std::map<std::string, GemButton> GemButtons();  // by their numbers, "1" to "6"

}  // namespace quill
