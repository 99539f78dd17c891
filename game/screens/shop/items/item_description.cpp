#include "game/screens/shop/items/item_description.h"

#include "engine/object/fields.h"
#include "game/screens/offers/item_packs_popup.h"
#include "game/screens/shop/items/item_details.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(ItemDescription);

namespace {

constexpr double width = 1500, height = 690, heightWithPacks = 880;

}  // namespace

void ItemDescription::Describe(Type<ItemDescription>& type) {
  type.Inherit<PopUp>();
  type.Parts<&ItemDescription::title, &ItemDescription::description, &ItemDescription::itemImage,
             &ItemDescription::packsBtn>();
}

void ItemDescription::Setup(const AnyItem& item) {
  const GameItem& facts = ItemOf(item);
  if (const auto* texts = Localizations::GetOutfitTranslation(facts.name)) {
    title->SetText(texts->Name);
    description->SetText(texts->Description);
  }
  itemImage->sprite = Sprites::Find(facts.imageRef);
  ShowItemDetails(Object(), item);
  const bool hasPacks = !ItemPacksPopup::PacksWith(item).empty();
  background->Get<UiFrame>()->SetSize({width, hasPacks ? heightWithPacks : height});
  packsBtn->Object().SetActive(hasPacks);
  packsBtn->RemoveAllListeners();
  packsBtn->clicked.Add(this, [this, item] {
    ClosePopup();
    ItemPacksPopup::Instance()->OpenFor(item);
  });
  OpenPopup();
}

}  // namespace quill
