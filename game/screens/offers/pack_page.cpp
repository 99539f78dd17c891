#include "game/screens/offers/pack_page.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/ui/frame.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/screens/offers/pack_picture.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/item_card.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(PackPage);

namespace {

constexpr std::size_t fullRow = 3;
// The cards for weapons, armor, skills and pets, in the order of AnyItem's types.
const std::array cards{"PackWeaponCard"_template, "PackCard"_template, "PackCard"_template,
                       "PackPetCard"_template};

void ShowExtraMoney(SceneObject& extra, int amount) {
  extra.SetActive(amount > 0);
  extra.GetInChildren<Label>(true)->SetText("+" + MoneyAnimations::ParseLongToMoney(amount));
}

}  // namespace

void PackPage::Describe(Type<PackPage>& type) {
  type.AddChildReferences<&PackPage::picture, &PackPage::items, &PackPage::gems, &PackPage::gold,
                          &PackPage::noAds, &PackPage::price, &PackPage::buyBtn>();
}

void PackPage::Setup(const Product& product) {
  picture->Show(product);
  DestroyAllChild(*items);
  const std::vector<AnyItem> contents = product.Items();
  for (const AnyItem& each : contents) AddItemCard(each);
  // Gold and gems get cards of their own if the row has space for them.
  const bool goldHasCard = product.gold > 0 && contents.size() < fullRow;
  const bool gemsHaveCard = product.gems > 0 && contents.empty();
  if (gemsHaveCard) AddMoneyCard("PackGemsCard"_template, product.gems);
  if (goldHasCard) AddMoneyCard("PackGoldCard"_template, product.gold);
  ShowExtraMoney(*gems, gemsHaveCard ? 0 : product.gems);
  ShowExtraMoney(*gold, goldHasCard ? 0 : product.gold);
  noAds->SetActive(product.noAds && PurchaiseIAP::IsAdsEnabled());
  price->SetText(Purchases::PriceOf(product.type));
  buyBtn->RemoveAllListeners();
  buyBtn->clicked.Add(this, [this, type = product.type] { Purchases::Instance()->Buy(type, *buyBtn); });
}

void PackPage::AddMoneyCard(const TemplateName& card, int amount) {
  Assets::Instantiate(card, {.parent = items.Get()})->Get<ItemCard>()->ShowMoney(amount);
}

// Shows a card for the item, or for the gold that replaces it if the player already owns it.
void PackPage::AddItemCard(const AnyItem& item) {
  if (PlayerProgress::Owns(item)) return AddMoneyCard("PackGoldCard"_template, ItemOf(item).price);
  Assets::Instantiate(cards[item.index()], {.parent = items.Get()})->Get<ItemCard>()->Show(item);
}

}  // namespace quill
