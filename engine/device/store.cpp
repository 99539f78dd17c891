#include "engine/device/store.h"

#include <chrono>

#include "engine/data/json.h"
#include "engine/data/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/time/clock.h"
#include "engine/time/routine.h"

namespace quill::Store {

namespace {

struct Waiting {
  std::string receipt;
  double paidAt = 0;  // real time, in seconds
};

// The player's purchases, as the store's server would keep them.
struct Account {
  std::map<std::string, std::string, std::less<>> receipts;  // non-consumable products and subscriptions
  std::map<std::string, Waiting, std::less<>> waiting;       // purchases that aren't finished yet
};

Account account;
std::vector<StoreProduct> products;
StoreListener* listener = nullptr;
bool started = false;
std::function<void(std::function<void(bool)>)> question;

std::filesystem::path AccountFile() { return Device::DataFolder() / "store.json"; }

void LoadPurchases() {
  account = {};
  std::error_code unreadable;
  if (Device::DataFolder().empty() || !std::filesystem::exists(AccountFile(), unreadable)) return;
  const auto text = ReadJsonFile(AccountFile());
  if (!text || !text->is_object()) return;
  const Json receipts = text->value("receipts", Json::object()),
             waiting = text->value("waiting", Json::object());
  for (const auto& [id, receipt] : receipts.items())
    if (receipt.is_string()) account.receipts[id] = receipt;
  for (const auto& [id, receipt] : waiting.items())
    if (receipt.is_string()) account.waiting[id] = {receipt};  // a restart completes pending payments
}

void SavePurchases() {
  if (Device::DataFolder().empty()) return;
  Json text = {{"receipts", account.receipts}, {"waiting", Json::object()}};
  for (const auto& [id, purchase] : account.waiting) text["waiting"][id] = purchase.receipt;
  if (!ReplaceFile(AccountFile(), text.dump(1))) Log::Error("The store's receipts could not be written");
}

StoreProduct* FindProduct(std::string_view id) {
  const auto found = std::ranges::find_if(products, [&](auto& each) { return each.id == id; });
  return found == products.end() ? nullptr : &*found;
}

// The nested JSON format in which the game expects a receipt.
std::string MakeReceipt(const std::string& id) {
  constexpr std::int64_t ticksAt1970 = 621'355'968'000'000'000, ticksPerMillisecond = 10'000;
  static int number = 0;
  const std::int64_t now = Time::LocalTicks();
  const Json purchase = {{"orderId", fmt::format("{}.{}", now, ++number)},
                         {"productId", id},
                         {"purchaseTime", (now - ticksAt1970) / ticksPerMillisecond}};
  const Json payload = {{"json", purchase.dump()}};
  return Json{{"Store", "Stand-in"}, {"Payload", payload.dump()}}.dump();
}

void ProcessPurchase(StoreProduct product) {
  product.receipt = account.waiting.at(product.id).receipt;
  if (listener->ProcessPurchase(product)) FinishPurchase(product.id);
}

void ProcessOpenPurchases() {
  for (const auto& [id, paidAt] : std::map(account.waiting))
    if (const StoreProduct* product = FindProduct(id); product && !IsDeferred(id)) ProcessPurchase(*product);
}

Routine ProcessAfterPayment(double secondsUntilPaid, std::string id) {
  co_await RealSeconds(secondsUntilPaid);
  if (const StoreProduct* product = FindProduct(id); product && account.waiting.contains(id))
    ProcessPurchase(*product);
}

void RecordAndProcessPurchase(const StoreProduct& product) {
  const double deferral = Device::SettingsOf("store").value("deferredFor", 0.0);
  account.waiting.try_emplace(product.id, Waiting{MakeReceipt(product.id), Time::RealNow() + deferral});
  SavePurchases();
  ProcessPurchase(product);
  if (deferral > 0) static_cast<void>(ProcessAfterPayment(deferral, product.id));
}

std::string PriceText(const StoreProduct& product) {
  return product.currency == "USD" ? fmt::format("${:.2f}", product.price)
                                   : fmt::format("{:.2f} {}", product.price, product.currency);
}

}  // namespace

void Start(std::vector<StoreProduct> catalog, StoreListener& newListener) {
  listener = &newListener;
  Device::DeliverAnswer("store", [catalog = std::move(catalog)] {
    if (!listener) return;
    if (!Device::SimulatesSuccess("store", "start"))
      return listener->OnInitializeFailed("PurchasingUnavailable");
    LoadPurchases();
    products = catalog;
    const Json& settings = Device::SettingsOf("store");
    const Json prices = settings.value("prices", Json::object());
    for (StoreProduct& each : products) {
      each.price = prices.value(each.id, each.price);
      each.currency = settings.value("currency", each.currency);
      each.priceText = PriceText(each);
      if (const auto owned = account.receipts.find(each.id); owned != account.receipts.end())
        each.receipt = owned->second;
    }
    started = true;
    listener->OnInitialized();
    ProcessOpenPurchases();
  });
}

const StoreProduct* Find(std::string_view id) { return FindProduct(id); }

void Purchase(std::string_view id) {
  const StoreProduct* product = FindProduct(id);
  if (!product || !listener) return;
  Device::DeliverAnswer("store", [bought = *product] {
    if (!listener) return;
    if (!Device::SimulatesSuccess("store", "purchase"))
      return listener->OnPurchaseFailed(bought, "UserCancelled");
    if (!bought.receipt.empty()) return listener->OnPurchaseFailed(bought, "DuplicateTransaction");
    if (!question) return RecordAndProcessPurchase(bought);
    question([bought](bool yes) {
      if (!listener) return;
      yes ? RecordAndProcessPurchase(bought) : listener->OnPurchaseFailed(bought, "UserCancelled");
    });
  });
}

void SetConfirmationDialog(std::function<void(std::function<void(bool)>)> ask) { question = std::move(ask); }

bool IsDeferred(std::string_view id) {
  const auto found = account.waiting.find(id);
  return found != account.waiting.end() && found->second.paidAt > Time::RealNow();
}

void FinishPurchase(const std::string& id) {
  const auto found = account.waiting.find(id);
  StoreProduct* product = FindProduct(id);
  if (found == account.waiting.end() || !product) return;
  if (product->kind != StoreKind::Consumable) account.receipts[id] = product->receipt = found->second.receipt;
  account.waiting.erase(found);
  SavePurchases();
}

void Reset() {
  account = {};
  products.clear();
  listener = nullptr;
  started = false;
  question = nullptr;
}

}  // namespace quill::Store
