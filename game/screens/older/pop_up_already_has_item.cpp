#include "game/screens/older/pop_up_already_has_item.h"

#include "engine/object/fields.h"
#include "game/screens/older/ware.h"

namespace quill {

COMPONENT(PopUpAlreadyHasItem);

void PopUpAlreadyHasItem::Describe(Type<PopUpAlreadyHasItem>& type) {
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&PopUpAlreadyHasItem::images, &PopUpAlreadyHasItem::buyAnywayBtn>();
}

void PopUpAlreadyHasItem::OnStart() {
  buyAnywayBtn->clicked.Add(this, [this] {
    ClosePopup();
    if (const auto once = std::exchange(buy, {})) once();
  });
}

void PopUpAlreadyHasItem::Show(const std::vector<AnyItem>& owned, std::function<void()> buyAnyway) {
  buy = std::move(buyAnyway);
  ShowPictures(images, owned);
  OpenPopup();
}

}  // namespace quill
