// Tells what an item does.
#pragma once

#include "engine/ui/label.h"
#include "game/profile/progress/grant.h"
#include "game/ui/panels/pop_up.h"

namespace quill {

class ItemDescription final : public PopUp {
 public:
  static void Describe(Type<ItemDescription>& type);
  void Setup(const AnyItem& item);

 private:
  Ref<Label> title, description;
  Ref<Image> itemImage;
  Ref<Button> packsBtn;  // sells it together with more
};

}  // namespace quill
