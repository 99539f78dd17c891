// Shows one part of a pack: an item's picture and name, or an amount of money.
#pragma once

#include "engine/object/type.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/profile/progress/grant.h"

namespace quill {

class ItemCard final : public Component {
 public:
  static void Describe(Type<ItemCard>& type);
  void Show(const AnyItem& item);
  void ShowMoney(int amount);

 private:
  Ref<Image> itemImage;
  Ref<Label> itemName;
};

}  // namespace quill
