// Buys things for real money, or so the game believes. The stand-in keeps receipts beside the preferences and
// can fail, defer a purchase or answer late; see "store" in device.json.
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
  std::string priceText;         // as the player reads it: "$4.99"
  std::string receipt;           // empty: not owned
};

// What the store tells, on any thread.
class StoreListener {
 public:
  virtual ~StoreListener() = default;
  virtual void OnInitialized() = 0;
  virtual void OnInitializeFailed(const std::string& reason) = 0;
  // True: the game has taken it. False: it waits until Finish, and comes again at each start.
  virtual bool ProcessPurchase(const StoreProduct& product) = 0;
  virtual void OnPurchaseFailed(const StoreProduct& product, const std::string& reason) = 0;
};

namespace Store {

// The listener must live until Reset.
void Start(std::vector<StoreProduct> catalogue, StoreListener& listener);
const StoreProduct* Find(std::string_view id);  // nothing before the start
void Purchase(std::string_view id);
// Puts the question on the screen, whether the player wants what he chose, and calls back with the answer.
// Without it, the answer is yes.
void SetQuestion(std::function<void(std::function<void(bool yes)> answered)> ask);
bool IsDeferred(std::string_view id);  // bought, but not yet paid
void Finish(const std::string& id);    // the game has taken it meanwhile
void Reset();

}  // namespace Store

}  // namespace quill
