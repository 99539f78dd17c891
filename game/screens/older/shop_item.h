// One entry in the older shop's lists. A tap opens its description.
#pragma once

#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/screens/older/ware.h"

namespace quill {

class ShopItem final : public Component {
 public:
  static void Describe(Type<ShopItem>& type);

  Ware ware;
  Ref<Button> infoBtn;

  void OnCreate() override;

 private:
  void Refresh();

  // The items to sell, if a template defines this entry. For other entries, `ItemMenu` sets `ware` instead.
  std::vector<ItemName> sells;
  Ref<Label> itemName, starsUnlock, price;
  std::vector<Ref<Image>> itemImages;
  Ref<Image> currency;
  Ref<SceneObject> locked, itemBought;
  Ref<SceneObject> elementsToHide;  // hidden while the entry is locked or owned
};

}  // namespace quill
