#include "game/services/store/device_store.h"

#include "engine/data/json.h"
#include "engine/data/log.h"
#include "engine/time/main_thread.h"
#include "game/services/store/products.h"

namespace quill {

namespace {

std::vector<StoreProduct> ProductsForStore() {
  std::vector<StoreProduct> catalogue;
  for (const Product& each : AllProducts())
    catalogue.push_back({.id = each.id, .kind = static_cast<StoreKind>(each.kind), .price = each.price});
  return catalogue;
}

// Extracts the purchase from a receipt, which nests JSON in strings three levels deep. Returns an empty
// object for free products, whose receipts contain no purchase.
Json ExtractPurchase(const std::string& receipt) {
  Json text = Json::parse(receipt, nullptr, false);
  for (const char* inner : {"Payload", "json"})
    text = Json::parse(text.is_object() ? text.value(inner, "") : "", nullptr, false);
  return text.is_object() ? text : Json::object();
}

Order OrderFrom(const StoreProduct& product) {
  const Json purchase = ExtractPurchase(product.receipt);
  const std::string id = purchase.value("orderId", "");
  const std::chrono::milliseconds since1970(purchase.value("purchaseTime", std::int64_t{0}));
  return {.id = id.empty() ? std::to_string(std::hash<std::string>()(product.receipt)) : id,
          .product = product.id,
          .boughtAt = Date::Of(1970, 1, 1) + std::chrono::floor<std::chrono::seconds>(since1970),
          .price = product.price,
          .currency = product.currency};
}

}  // namespace

void DeviceStore::Open(std::function<void(bool opened)> answered) {
  opening = std::move(answered);
  Store::Start(ProductsForStore(), *this);
}

void DeviceStore::Buy(const std::string& product) {
  Store::Find(product) ? Store::Purchase(product) : answered();
}

std::string DeviceStore::PriceOf(const std::string& product) const {
  const StoreProduct* found = Store::Find(product);
  constexpr double placeholder = 0.01;  // price of products that the store hasn't loaded yet
  return found && found->price > placeholder ? found->priceText : "";
}

// --- Callbacks of the store, on any thread

// Delivers restored products before it reports that the store is open. Screens update then, and mustn't offer
// these products any more.
void DeviceStore::OnInitialized() {
  MainThread::Run([this] {
    for (const Product& each : AllProducts()) {
      const StoreProduct* product = Store::Find(each.id);
      if (!product || product->receipt.empty()) continue;
      try {
        Order order = OrderFrom(*product);
        order.isOwned = true;
        deliver(order);
      } catch (const std::exception& error) {
        Log::Error("{} was not restored: {}", each.id, error.what());
      }
    }
    opening(true);
  });
}

void DeviceStore::OnInitializeFailed(const std::string& reason) {
  Log::Warning("The store is closed: {}", reason);
  MainThread::Run([this] { opening(false); });
}

bool DeviceStore::ProcessPurchase(const StoreProduct& product) {
  MainThread::Run(answered);
  if (Store::IsDeferred(product.id)) return false;
  MainThread::Run([this, order = OrderFrom(product)] {
    if (deliver(order)) Store::FinishPurchase(order.product);
  });
  return false;
}

void DeviceStore::OnPurchaseFailed(const StoreProduct& product, const std::string& reason) {
  Log::Warning("{} was not bought: {}", product.id, reason);
  MainThread::Run([this] {
    failed();
    answered();
  });
}

}  // namespace quill
