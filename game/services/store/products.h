// Whatever is sold for money, and what it gives. The table is assets/data/economy/products.csv.
#pragma once

#include "engine/assets/names.h"
#include "game/profile/catalogue/purchase_type.h"
#include "game/profile/progress/grant.h"

namespace quill {

NAMED_ENUM(ProductKind, Consumable, NonConsumable, Subscription)

// Packs that are always on sale and have a text of their own; the others are the many around a single item,
// and those that are found on the map.
NAMED_ENUM(PackFamily, None, Standard, Nuke, Pets)

struct Product {
  static void Describe(Type<Product>& type);

  PurchaseType type{};
  std::string id;  // the store's name for it
  ProductKind kind{};
  PackFamily family{};
  double price = 0;  // in dollars, until the store has told its own
  int gold = 0, gems = 0;
  bool noAds = false;
  std::string items;          // names, with "; " between them
  PurchaseType oldPriceOf{};  // costs what this one is said to have cost before
  int discount = 0;           // percent
  int afterLevel = 0;         // not on offer before
  SpriteName picture;
  TextId title, yours;

  std::vector<std::string> ItemNames() const;
  std::vector<AnyItem> Items() const;
  int Gems() const;  // the makers may put more into what the gem shop sells
  bool IsOnOffer() const;
  bool IsNamedPack() const { return family != PackFamily::None; }
};

const std::vector<Product>& AllProducts();
const Product* FindProduct(PurchaseType type);
const Product* FindProduct(std::string_view id);

std::vector<PurchaseType> PacksOnOffer(PackFamily family);

// For a player who doesn't have the item, or has one piece of a set that is still sold: a named pack and the
// richest one around the item alone; without a named one, the two around the item.
std::vector<PurchaseType> PacksWith(const AnyItem& item);

}  // namespace quill
