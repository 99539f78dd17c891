// An item that the player owns, in the older inventory. A tap puts it into a free slot.
#pragma once

#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/profile/progress/grant.h"

namespace quill {

class InventoryItem final : public Component {
 public:
  static void Describe(Type<InventoryItem>& type);

  AnyItem item;

  void OnCreate() override;

 private:
  void Refresh();

  Ref<Image> itemImage;
  Ref<Label> itemName;
  Ref<Label> amount;  // for skills: how many are left outside the slots
  Ref<Button> equipBtn;
  Ref<SceneObject> disabledOverlay;
};

}  // namespace quill
