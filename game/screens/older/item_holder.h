// An equipment slot in the older inventory.
#pragma once

#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

class ItemHolder final : public Component {
 public:
  static void Describe(Type<ItemHolder>& type);

  EquipmentPlace place{};

  bool Takes(const AnyItem& item) const;
  const std::optional<AnyItem>& Item() const { return item; }
  void Put(const std::optional<AnyItem>& newItem);
  Event<> changed;

  void SlideIn();
  void ShakeHolder();  // shows that no slot is free

  void OnCreate() override;

 private:
  void RemoveItem();

  Vec2 from;  // offset from which the slot slides in
  Ref<SceneObject> held;
  Ref<Image> itemImage;
  Ref<Button> removeBtn;
  Ref<Label> amountEquiped;  // only for skills
  std::optional<AnyItem> item;
  Tween shake;
};

}  // namespace quill
