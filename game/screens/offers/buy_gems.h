// A tile of the gem shop that sells gems for real money. Its name is its number in `GemButtons`.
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
  void Offer();

  PurchaseType sold{};
  Ref<Label> quantityText, priceText, oldPrice, dscAmountText;
  Ref<SceneObject> discountObjs;
  Ref<Button> buyBtn;
};

}  // namespace quill
