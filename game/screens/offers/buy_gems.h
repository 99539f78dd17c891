// A tile of the gem shop that sells gems for money; some cost less at the weekend.
#pragma once

#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/profile/catalogue/purchase_type.h"

namespace quill {

class BuyGems final : public Component {
 public:
  static void Describe(Type<BuyGems>& type);
  void OnStart() override;

 private:
  void TakeRemoteValues();
  void Offer();

  PurchaseType usual{}, atWeekend{}, sold{};
  bool isAlwaysOnSale = false;
  std::string saleText;  // else its percentage
  Ref<Label> quantityText, priceText, oldPrice, dscAmountText;
  Ref<SceneObject> discountObjs;
  Ref<Button> buyBtn;
};

}  // namespace quill
