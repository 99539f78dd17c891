#include "game/services/store/purchases.h"

#include <algorithm>

#include "engine/device/preferences.h"
#include "engine/time/clock.h"
#include "game/base/coroutines_manager.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/profile/progress/subscriptions_manager.h"
#include "game/profile/save/save_text.h"
#include "game/services/reports/qyx_analytics_manager.h"
#include "game/services/store/device_store.h"
#include "game/services/store/products.h"
#include "game/services/store/timed_offers.h"

namespace quill {

COMPONENT(Purchases);

namespace {

// If a new pack contains items that the player already owns, their price is added in gold. The items of new
// packs are equipped at once, but not those of subscriptions and restored purchases.
Grant ContentsOf(const Product& product, bool isRestored) {
  const bool isNewPack = !isRestored && product.kind == ProductKind::NonConsumable;
  Grant contents{.gold = product.gold,
                 .gems = product.Gems(),
                 .items = product.Items(),
                 .equips = isNewPack,
                 .replacesArmor = isNewPack && product.BelongsToPackFamily(),
                 .noAds = product.noAds};
  for (const AnyItem& item : contents.items)
    if (isNewPack && PlayerProgress::Owns(item)) contents.gold += ItemOf(item).price;
  return contents;
}

constexpr double answerTimeout = 20;  // seconds until the player can try again

using Orders = std::map<std::string, std::string>;  // order id to product id

Orders PaidOrders() { return DeserializeDictionary(Purchases::paidOrders.Get()); }

std::ptrdiff_t TimesPaid(const Product& product) {
  return std::ranges::count(PaidOrders(), product.id, &Orders::value_type::second);
}

bool IsDelivered(const std::string& order) {
  // The key "Order…" is from earlier versions.
  return PaidOrders().contains(order) || Storage::GetBool("Order" + order);
}

// Records an order as paid. The caller must save this together with what was bought, in a single write.
void RecordOrder(const Product& product, const std::string& order) {
  Orders paid = PaidOrders();
  paid[order] = product.id;
  Purchases::paidOrders = SerializeDictionary(paid);
  PlayerProgress::SetBought(product.type);
  TimedOffers::SetBought(product.type);
  PlayerProgress::HasBoughtAnything = true;
  if (product.kind == ProductKind::Subscription) SubscriptionsManager::Join();
}

// Early versions didn't list orders, but only saved which products had been bought.
bool IsOwnedWithoutOrder(const Product& product) {
  return product.kind == ProductKind::NonConsumable && PlayerProgress::IsBought(product.type) &&
         TimesPaid(product) == 0;
}

bool OwnsAllContents(const Product& product) {
  return PlayerProgress::IsBought(product.type) && (!product.noAds || !PurchaiseIAP::IsAdsEnabled()) &&
         std::ranges::all_of(product.Items(), PlayerProgress::Owns);
}

bool IsNew(const Order& order) { return Date::Now() - order.boughtAt <= std::chrono::days(2); }

// Early versions kept this flag in the preferences instead of the save.
void MigrateNoAds() {
  const char* key = PurchaiseIAP::hasNoAds.key;
  if (Preferences::GetInt(key) == 1) PurchaiseIAP::BuyNoAds();
  Preferences::Delete(key);
}

}  // namespace

std::unique_ptr<StoreProvider>& Purchases::Store() {
  static std::unique_ptr<StoreProvider> store;
  return store;
}

void Purchases::OnCreate() {
  MigrateNoAds();
  if (!Store()) Store() = std::make_unique<DeviceStore>();
  Store()->deliver = [self = Ref(this)](const Order& order) { return self && self->Deliver(order); };
  Store()->failed = [] { Failed.Raise(); };
  Store()->answered = [self = Ref(this)] {
    if (self) self->busyUntil = 0;
  };
  PlayerProgress* player = PlayerProgress::Instance();
  if (!player) return;
  if (player->IsInited())
    Open();
  else
    player->OnInitComplete.Add(this, [this] { Open(); });
}

Completion<> Purchases::Open() {
  Completion<> answer;
  Store()->Open([self = Ref(this), answer](bool opened) mutable {
    if (self) self->isOpen = opened;
    if (opened) Opened.Raise();
    answer.Complete(opened);
  });
  return answer;
}

void Purchases::Buy(PurchaseType type, Button& pressed) {
  CoroutinesManager::ReactivateButton(pressed, 1, true);
  Buy(type);
}

void Purchases::Buy(PurchaseType type) {
  if (Time::RealNow() < busyUntil) return;
  const Product* product = FindProduct(type);
  if (!product) return Failed.Raise();
  busyUntil = Time::RealNow() + answerTimeout;
  if (IsOpen())
    Store()->Buy(product->id);
  else
    Start(OpenStoreThenBuy(*product));
}

// Opens the store before the purchase. That may already restore the wanted product; if so, it isn't bought
// again.
Routine Purchases::OpenStoreThenBuy(const Product& wanted) {
  const double latest = busyUntil;
  const auto before = TimesPaid(wanted);
  co_await Open().End();
  busyUntil = 0;
  if (!IsOpen())
    Failed.Raise();
  else if (Time::RealNow() < latest && TimesPaid(wanted) == before)
    Buy(wanted.type);
}

std::string Purchases::PriceOf(PurchaseType type) {
  const Product* product = FindProduct(type);
  if (!product) return {};
  const std::string storePrice = Store() ? Store()->PriceOf(product->id) : "";
  return storePrice.empty() ? fmt::format("${:.2f}", product->price) : storePrice;
}

bool Purchases::Deliver(const Order& order) {
  PlayerProgress* player = PlayerProgress::Instance();
  const Product* product = FindProduct(order.product);
  if (!product) Log::Error("The store has sold \"{}\", which the game doesn't know", order.product);
  if (!player || !player->IsInited() || !product) return false;
  if (order.isOwned && product->kind == ProductKind::Consumable) return true;
  const bool isMissing = !IsDelivered(order.id);
  if (isMissing) {
    const bool isKnown = (order.isOwned || IsOwnedWithoutOrder(*product)) && OwnsAllContents(*product);
    const Grant contents = isKnown ? Grant() : ContentsOf(*product, order.isOwned);
    RecordOrder(*product, order.id);
    // Makes the main menu announce the product, unless a listener of `Bought` does so first and resets the
    // flag.
    if (!isKnown) {
      hasUnannouncedPurchase = true;
      unannouncedProduct = order.isOwned ? "" : product->id;
    }
    player->Give(contents);
    if (!order.isOwned) Bought.Raise(product->type);
  }
  if (!Storage::ForceSave()) return false;  // the store must report the order again if it isn't on the disk
  if (isMissing && !order.isOwned && IsNew(order))
    QYXAnalyticsManager::PaidEventAfterPurchase(order.price, order.currency);
  return true;
}

void Purchases::ImportOrders(const std::string& ordersOfAnotherGame) {
  PlayerProgress* player = PlayerProgress::Instance();
  if (!player || !player->IsInited()) return;
  Grant all;
  for (const auto& [order, id] : DeserializeDictionary(ordersOfAnotherGame)) {
    const Product* product = FindProduct(id);
    if (!product || IsDelivered(order)) continue;
    const bool isKnown = IsOwnedWithoutOrder(*product) && OwnsAllContents(*product);
    RecordOrder(*product, order);
    if (isKnown) continue;
    const Grant contents = ContentsOf(*product, true);
    all.gold += contents.gold;
    all.gems += contents.gems;
    all.items.insert(all.items.end(), contents.items.begin(), contents.items.end());
    all.noAds |= contents.noAds;
    hasUnannouncedPurchase = true;
    unannouncedProduct = "";
  }
  player->Give(all);
}

}  // namespace quill
