#include "game/screens/shop/items/item_description.h"

#include "engine/object/fields.h"
#include "game/screens/shop/items/item_details.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(ItemDescription);

void ItemDescription::Describe(Type<ItemDescription>& type) {
  type.Inherit<PopUp>();
  type.Parts<&ItemDescription::title, &ItemDescription::description, &ItemDescription::itemImage>();
}

void ItemDescription::Setup(const AnyItem& item) {
  const GameItem& facts = ItemOf(item);
  if (const auto* texts = Localizations::GetOutfitTranslation(facts.name)) {
    title->SetText(texts->Name);
    description->SetText(texts->Description);
  }
  itemImage->sprite = Sprites::Find(facts.imageRef);
  ShowItemDetails(Object(), item);
  OpenPopup();
}

}  // namespace quill
