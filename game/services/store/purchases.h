// Sells for money, and is the one place that hands over what was bought: by product, once for each order, and
// saved before the store may close the order. The save lists what was paid, so that none of it is lost with a
// game that the player gives up for another. Screens start purchases and show them; they give nothing.
#pragma once

#include <memory>
#include <optional>

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/one.h"
#include "engine/time/completion.h"
#include "game/profile/catalogue/purchase_type.h"
#include "game/profile/save/storage.h"
#include "game/services/store/store_provider.h"

namespace quill {

class Button;
struct Product;

class Purchases final : public Component, public One<Purchases> {
 public:
  // Another store may be put here before the start.
  static std::unique_ptr<StoreProvider>& Store();

  // The store then tells of everything that the player owns. Whether it answered.
  Completion<> Open();
  bool IsOpen() const { return isOpen.value_or(false); }
  bool HasAnswered() const { return isOpen.has_value(); }
  static inline Event<> Opened;  // whoever shows a price shows it anew
  // One at a time: while the store is still busy with the last one, nothing happens.
  void Buy(PurchaseType type);
  void Buy(PurchaseType type, Button& pressed);  // which then pauses, so that nobody buys twice
  static std::string PriceOf(PurchaseType type);

  static constexpr Storage::Text paidOrders{"PaidOrders"};  // in every save
  // Hands over those that this game doesn't have yet, all in one write.
  static void BringAlong(const std::string& ordersOfAnotherGame);

  static inline Event<PurchaseType> Wanted;  // whoever sells that pack opens on its page
  static inline Event<PurchaseType> Bought;  // and handed over
  static inline Event<> Failed;              // or the store is closed
  static constexpr Storage::Flag hasRestored{"ShowRestorePopup"};  // something that the save had lost

  void OnCreate() override;

 private:
  Routine Knock(const Product& wanted);
  bool HandOver(const Order& order);

  std::optional<bool> isOpen;  // nothing until the store has answered
  double busyUntil = 0;        // in real time
};

}  // namespace quill
