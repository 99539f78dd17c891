#include "game/screens/shop/items/item_description.h"

#include "engine/object/fields.h"
#include "engine/ui/image.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/offers/item_packs_popup.h"
#include "game/screens/shop/items/item_details.h"
#include "game/screens/shop/shop_manager.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

COMPONENT(ItemDescription);

namespace {

constexpr double width = 1500, height = 690, heightWithButtons = 880;
constexpr double aside = 300;  // distance of two buttons from the middle

std::string TriedKey(const AnyItem& item) { return "Try" + ItemOf(item).name; }

}  // namespace

void ItemDescription::Describe(Type<ItemDescription>& type) {
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&ItemDescription::title, &ItemDescription::description, &ItemDescription::itemImage,
                          &ItemDescription::packsBtn, &ItemDescription::tryBtn,
                          &ItemDescription::tryForVideoBtn>();
}

void ItemDescription::Setup(const AnyItem& item) {
  const GameItem& facts = ItemOf(item);
  if (const auto* texts = Localizations::GetOutfitTranslation(facts.name)) {
    title->SetText(texts->Name);
    description->SetText(texts->Description);
  }
  itemImage->sprite = Sprites::Find(facts.imageRef);
  ShowItemDetails(Object(), item);
  ShowButtons(item);
  packsBtn->RemoveAllListeners();
  packsBtn->clicked.Add(this, [this, item] {
    if (std::holds_alternative<Weapon*>(item)) AnalyticsEventsManager::OpenWeaponPacks();
    if (std::holds_alternative<Skill*>(item)) AnalyticsEventsManager::OpenSkillPacks();
    ClosePopup();
    ItemPacksPopup::Instance()->OpenFor(item);
  });
  Purchases::Bought.RemoveAll(this);
  Purchases::Bought.Add(this, [this, item](PurchaseType) { ShowButtons(item); });
  OpenPopup();
}

void ItemDescription::ShowButtons(const AnyItem& item) {
  const bool hasPacks = !PacksWith(item).empty(), hasTrial = PlayedLevel::Trial(item).Exists();
  background->Get<UiFrame>()->SetSize({width, hasPacks || hasTrial ? heightWithButtons : height});
  packsBtn->Object().SetActive(hasPacks);
  OfferTrial(item);
  for (const Ref<Button>& each : {packsBtn, tryBtn, Ref<Button>(tryForVideoBtn)}) {
    const double side = each == packsBtn ? -aside : aside;
    each->Get<UiFrame>()->SetPosition({hasPacks && hasTrial ? side : 0, each->Get<UiFrame>()->Position().y});
  }
}

// The first trial is free, further ones cost a video. The owner of an item can always try it for free.
void ItemDescription::OfferTrial(const AnyItem& item) {
  const bool isFree = !Storage::GetBool(TriedKey(item)) || PlayerProgress::Owns(item);
  const bool hasTrial = PlayedLevel::Trial(item).Exists();
  tryBtn->Object().SetActive(hasTrial && isFree);
  tryForVideoBtn->Object().SetActive(hasTrial && !isFree);
  using Events = AnalyticsEventsManager;
  const bool isSkill = std::holds_alternative<Skill*>(item);
  tryBtn->RemoveAllListeners();
  tryBtn->clicked.Add(this, [this, item, isSkill] {
    isSkill ? Events::FreeTrySkill() : Events::FreeTryWeapon();
    Try(item);
  });
  tryForVideoBtn->clicked.RemoveAll(this);
  tryForVideoBtn->clicked.Add(this, [isSkill] { isSkill ? Events::AdsTrySkill() : Events::AdsTryWeapon(); });
  tryForVideoBtn->watched.Clear();
  tryForVideoBtn->watched.Add(this, [this, item] { Try(item); });
}

void ItemDescription::Try(const AnyItem& item) {
  if (ScenesLoader::IsLoading()) return;
  Storage::SetBool(TriedKey(item), true);
  ShopManager::Instance()->RememberPlaceForReopening(item);
  ScenesLoader::Play(PlayedLevel::Trial(item), true);
}

}  // namespace quill
