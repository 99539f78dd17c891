// Simulated in-app purchases; no real money is involved. Receipts are saved in the data folder. "store" in
// device.json can make purchases fail, stay pending or answer late.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/names.h"

namespace quill {

NAMED_ENUM(StoreKind, Consumable, NonConsumable, Subscription)

struct StoreProduct {
  std::string id;
  StoreKind kind = StoreKind::Consumable;
  double price = 0;
  std::string currency = "USD";  // ISO code
  std::string priceText;         // formatted for the player: "$4.99"
  std::string receipt;           // empty if not owned
};

// Callbacks from the store, on any thread.
class StoreListener {
 public:
  virtual ~StoreListener() = default;
  virtual void OnInitialized() = 0;
  virtual void OnInitializeFailed(const std::string& reason) = 0;
  // Return true once the player has received the product. After false, the purchase stays open until
  // `FinishPurchase` is called, and is delivered again at every start.
  virtual bool ProcessPurchase(const StoreProduct& product) = 0;
  virtual void OnPurchaseFailed(const StoreProduct& product, const std::string& reason) = 0;
};

namespace Store {

// The listener must live until `Reset`.
void Start(std::vector<StoreProduct> catalog, StoreListener& listener);
const StoreProduct* Find(std::string_view id);  // null before the store has started
void Purchase(std::string_view id);
// Registers the dialog that asks the player to confirm a purchase. Without one, every purchase is confirmed.
void SetConfirmationDialog(std::function<void(std::function<void(bool yes)> answered)> ask);
bool IsDeferred(std::string_view id);        // ordered, but not paid yet
void FinishPurchase(const std::string& id);  // closes a purchase for which `ProcessPurchase` returned false
void Reset();

}  // namespace Store

}  // namespace quill
