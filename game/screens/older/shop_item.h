// A ware in one of the older shop's lists. A tap tells more.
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

  std::vector<ItemName> sells;  // where its template says it
  Ref<Label> itemName, starsUnlock, price;
  std::vector<Ref<Image>> itemImages;
  Ref<Image> currency;
  Ref<SceneObject> locked, itemBought;
  Ref<SceneObject> elementsToHide;  // while it is locked or owned
};

}  // namespace quill
