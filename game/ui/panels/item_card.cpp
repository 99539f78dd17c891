#include "game/ui/panels/item_card.h"

#include "engine/object/fields.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/money_animations.h"

namespace quill {

COMPONENT(ItemCard);

void ItemCard::Describe(Type<ItemCard>& type) {
  type.AddChildReferences<&ItemCard::itemImage, &ItemCard::itemName>();
}

void ItemCard::Show(const AnyItem& item) {
  const GameItem& facts = ItemOf(item);
  const auto* texts = Localizations::GetOutfitTranslation(facts.name);
  itemImage->sprite = Sprites::Find(facts.imageRef);
  itemName->SetText(texts ? texts->Name : "");
}

void ItemCard::ShowMoney(int amount) { itemName->SetText(MoneyAnimations::ParseLongToMoney(amount)); }

}  // namespace quill
