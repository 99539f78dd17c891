// The platform's store, as the game needs it.
#pragma once

#include <functional>
#include <string>

#include "engine/time/date.h"

namespace quill {

struct Order {
  std::string id;        // of this one purchase
  std::string product;   // the store's name for it
  bool isOwned = false;  // an old purchase of something that stays; the store tells of it at every start
  Date boughtAt;         // long ago where the store doesn't tell
  double price = 0;      // that was paid
  std::string currency = "USD";
};

class StoreProvider {
 public:
  virtual ~StoreProvider() = default;

  // Called for whatever has been paid. Until it answers true the order stays open, and the store tells of it
  // again at the next start.
  std::function<bool(const Order&)> handOver;
  std::function<void()> failed;
  std::function<void()> answered;  // to Buy: paid, failed, or yet to be paid

  virtual void Open(std::function<void(bool opened)> answered) = 0;
  virtual void Buy(const std::string& product) = 0;
  virtual std::string PriceOf(const std::string& product) const = 0;  // empty: it doesn't say
};

}  // namespace quill
