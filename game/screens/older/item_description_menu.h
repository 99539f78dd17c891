// The description pages of one of the older shop's lists. The postman tries on what the open page shows.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/type.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/widgets/snap_scroll.h"

namespace quill {

struct Ware;

class ItemDescriptionMenu final : public Component {
 public:
  static void Describe(Type<ItemDescriptionMenu>& type);

  void AddPage(const Ware& ware) const;
  void GoToPage(int page);

  void OnCreate() override;

 private:
  Routine Open(int page);
  void PageChanged(int page);

  TemplateName page;
  Ref<Label> title;
  Ref<SceneObject> content;
  Ref<SnapScroll> snapScroller;
  Ref<Button> closeBtn;
};

}  // namespace quill
