// The interface of a platform's store.
#pragma once

#include <functional>
#include <string>

#include "engine/time/date.h"

namespace quill {

struct Order {
  std::string id;        // unique for each purchase
  std::string product;   // product id in the store
  bool isOwned = false;  // an earlier non-consumable purchase, reported at every start
  Date boughtAt;         // long ago if unknown
  double price = 0;      // amount paid
  std::string currency = "USD";
};

class StoreProvider {
 public:
  virtual ~StoreProvider() = default;

  // Called for every paid order. Until it returns true, the order stays open, and the store reports it again
  // at the next start.
  std::function<bool(const Order&)> deliver;
  std::function<void()> failed;
  std::function<void()> answered;  // the last `Buy` has ended: paid, failed or pending

  virtual void Open(std::function<void(bool opened)> answered) = 0;
  virtual void Buy(const std::string& product) = 0;
  virtual std::string PriceOf(const std::string& product) const = 0;  // empty if unknown
};

}  // namespace quill
