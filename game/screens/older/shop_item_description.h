// A page of the older shop. It describes what is sold, and sells it at the displayed price.
#pragma once

#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/screens/older/ware.h"

namespace quill {

class ShopItemDescription final : public Component {
 public:
  static void Describe(Type<ShopItemDescription>& type);

  Ware ware;

  void OnCreate() override;

 private:
  void Refresh();
  void ShowPrices() const;

  void BuyItem();
  void BuyBundle() { Buy(*bundlePrice, bundle); }
  void Buy(const Label& price, int times = 1);
  void WatchAd();

  static constexpr int bundle = 3;

  Ref<Label> description, unlockConditionText;
  std::vector<Ref<Image>> itemsImages, currencyImages;
  Ref<Label> priceText, oldPrice, discountPrice;
  Ref<Label> bundlePrice, oldBundlePrice;
  Ref<Button> buyBtn, discountBtn, buybundleBtn, inventoryBtn;
  Ref<SceneObject> unlockParent, soldItemParent, unsoldItemParent;
  bool hasDiscount = false;  // lasts until the shop is closed
};

}  // namespace quill
