// In-app purchases. This is the only place that delivers products: once per order, and saved before the store
// may close the order. Each save lists its paid orders, so that the player keeps all purchases when switching
// to another save. Screens only start purchases and show the results.
#pragma once

#include <memory>
#include <optional>

#include "engine/object/component.h"
#include "engine/object/event.h"
#include "engine/object/singleton.h"
#include "engine/time/completion.h"
#include "game/profile/catalogue/purchase_type.h"
#include "game/profile/save/storage.h"
#include "game/services/store/store_provider.h"

namespace quill {

class Button;
struct Product;

class Purchases final : public Component, public Singleton<Purchases> {
 public:
  // The store to use. Tests can set another one before `OnCreate`.
  static std::unique_ptr<StoreProvider>& Store();

  // Connects to the store, which then reports all products that the player owns. The result is false on
  // failure.
  Completion<> Open();
  bool IsOpen() const { return isOpen.value_or(false); }
  bool HasStoreAnswered() const { return isOpen.has_value(); }
  static inline Event<> Opened;  // the store has opened; prices may have changed
  // Only one purchase at a time: does nothing while the previous one is still in progress.
  void Buy(PurchaseType type);
  void Buy(PurchaseType type, Button& pressed);  // disables the button for a second
  static std::string PriceOf(PurchaseType type);

  static constexpr Storage::Text paidOrders{"PaidOrders"};  // order ids with their product ids
  // Delivers the orders of another save that this one doesn't have yet, all in one write.
  static void ImportOrders(const std::string& ordersOfAnotherGame);

  static inline Event<PurchaseType> PackRequested;  // asks the shop to open the page with this pack
  static inline Event<PurchaseType> Bought;         // a product was paid for and delivered
  static inline Event<> Failed;                     // a purchase has failed, or the store isn't available
  // A purchase was restored or delivered late, and the main menu still has to announce it.
  static constexpr Storage::Flag hasUnannouncedPurchase{"ShowRestorePopup"};
  static constexpr Storage::Text unannouncedProduct{"PostponedPack"};  // its id; empty if it was restored

  void OnCreate() override;

 private:
  Routine OpenStoreThenBuy(const Product& wanted);
  bool Deliver(const Order& order);  // false if the store must report the order again

  std::optional<bool> isOpen;  // nullopt until the store has answered
  double busyUntil = 0;        // no other purchase may start before this real time
};

}  // namespace quill
