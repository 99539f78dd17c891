// Sells gold for gems: a tile of the gem shop, and the popup in which the player confirms.
#pragma once

#include "engine/object/singleton.h"
#include "engine/ui/label.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class PopupNoMoney;

class BuyCoin final : public Component {
 public:
  static void Describe(Type<BuyCoin>& type);
  void OnStart() override;

 private:
  int quantity = 0;
  int price = 0;  // gems
  Ref<Label> quantityText, priceText;
  Ref<Button> buyBtn;
};

class BuyConfirmationPopup final : public PopUp, public Singleton<BuyConfirmationPopup> {
 public:
  static void Describe(Type<BuyConfirmationPopup>& type);
  void Setup(int quantity, int price);

 private:
  void Buy(int quantity, int price);

  Ref<Label> itemQuantity, itemPrice;
  Ref<Image> itemImage;
  Ref<Button> buyBtn;
  Ref<PopupNoMoney> noMoney;
};

}  // namespace quill
