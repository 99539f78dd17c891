// An item in one of the shop's lists, with the one action that is possible now: unlock, buy, equip or remove.
#pragma once

#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/profile/progress/grant.h"

namespace quill {

class ShopElement final : public Component {
 public:
  static void Describe(Type<ShopElement>& type);

  void Setup(const AnyItem& offered);
  const AnyItem& Item() const { return item; }

  void OnFrame() override;

 private:
  void Refresh();
  void Offer(const Ref<Button>& button);
  bool IsVisible() const;

  void Buy(const Grant& purchase);
  void Equip();
  void Unequip();

  AnyItem item;
  Ref<Label> title;
  Ref<Image> itemImage;
  Ref<SceneObject> lockedObjects, premiumEffect, inUse, exclamationMark;  // overlays for the item's state
  Ref<SceneObject> condition, details;
  Ref<Label> unlockConditionText, lockedPriceText;
  Ref<Button> buyBtn, unlockBtn, instantBuyBtn, equipBtn, unequipBtn;  // only one of these is visible
  Ref<Button> infoBtn, previewBtn;
  Ref<Button> offered;
  double focusTimer = 0;  // seconds that a new item has been in view
};

}  // namespace quill
