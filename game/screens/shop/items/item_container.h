// An equipment slot beside the shop's lists. It shows what the postman carries there.
#pragma once

#include "engine/object/type.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/profile/progress/player_progress.h"

namespace quill {

class ItemContainer final : public Component {
 public:
  static void Describe(Type<ItemContainer>& type);
  void OnStart() override;

 private:
  std::optional<AnyItem> Item() const;
  void Refresh();
  void ShowAmmo(const Weapon& weapon);
  void Shake(const AnyItem& unplaced);

  EquipmentPlace place{};
  Ref<SceneObject> held;
  Ref<Image> itemImage;
  Ref<Button> removeBtn;
  Ref<Image> ammoBar, ammoFill;  // only for weapons
  Ref<Label> spareShots;
  Tween shake;
};

}  // namespace quill
