// A list of the older shop, in pages of eight cells, with a description page for each item. Subclasses add
// the cells that the template doesn't contain.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/type.h"
#include "engine/widgets/snap_scroll.h"
#include "game/profile/progress/grant.h"

namespace quill {

class ItemDescriptionMenu;

class ItemMenu : public Component {
 public:
  static void Describe(Type<ItemMenu>& type);

  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override;

 protected:
  virtual void Setup() {}
  void AddCell(std::vector<AnyItem> sold);
  void AddEmptyCell() const;

 private:
  TemplateName cell, empty;
  Ref<SceneObject> content;
  Ref<SnapScroll> scroll;
  Ref<ItemDescriptionMenu> descriptionMenu;
};

class WeaponMenu final : public ItemMenu {
  void Setup() override;
};

// Sells armor in whole sets.
class ArmorMenu final : public ItemMenu {
  void Setup() override;
};

}  // namespace quill
