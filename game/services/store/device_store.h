// Connects the game to the device's store (engine/device/store.h).
#pragma once

#include "engine/device/store.h"
#include "game/services/store/store_provider.h"

namespace quill {

class DeviceStore final : public StoreProvider, StoreListener {
 public:
  ~DeviceStore() override { Store::Reset(); }

  void Open(std::function<void(bool opened)> answered) override;
  void Buy(const std::string& product) override;
  std::string PriceOf(const std::string& product) const override;

 private:
  void OnInitialized() override;
  void OnInitializeFailed(const std::string& reason) override;
  bool ProcessPurchase(const StoreProduct& product) override;
  void OnPurchaseFailed(const StoreProduct& product, const std::string& reason) override;

  std::function<void(bool opened)> opening;
};

}  // namespace quill
