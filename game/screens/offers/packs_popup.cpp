#include "game/screens/offers/packs_popup.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/ui/label.h"
#include "game/screens/offers/pack_page.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(PacksPopup);

PurchaseType AnyPackOnOffer() {
  for (const Product& each : AllProducts())
    if (!each.title.empty() && each.IsOnOffer()) return each.type;
  return PurchaseType::NotDefined;
}

void PacksPopup::Describe(Type<PacksPopup>& type) {
  type.Inherit<PopUp>();
  type.Field("packs", &PacksPopup::packs);
  type.Parts<&PacksPopup::tabs, &PacksPopup::page>();
}

Event<PurchaseType>& PacksPopup::Wanted() {
  static Event<PurchaseType> event;
  return event;
}

void PacksPopup::OnStart() {
  Wanted().Add(this, [this](PurchaseType pack) {
    if (std::find(packs.begin(), packs.end(), pack) == packs.end()) return;
    AnalyticsEventsManager::OpenPacks(pack);
    Show(pack);
    OpenPopup();
  });
  Purchases::Bought().Add(this, &PacksPopup::GoOn);
}

void PacksPopup::Show(PurchaseType pack) {
  ShowTabs(pack);
  page->Setup(*FindProduct(pack));
}

void PacksPopup::ShowTabs(PurchaseType chosen) {
  DestroyAllChild(*tabs);
  for (const PurchaseType each : packs) {
    const Product& product = *FindProduct(each);
    if (!product.IsOnOffer()) continue;
    SceneObject& tab = *Assets::Instantiate("PackTab", {.parent = tabs.Get()});
    Localizations::GetTranslation(product.title, "", tab.Find("Face/name")->Get<Label>());
    tab.Find("Face/tab")->SetActive(each == chosen);
    tab.Get<Button>()->clicked.Add(this, [this, each] { Show(each); });
  }
}

// To the next pack, as long as there is one.
void PacksPopup::GoOn(PurchaseType) {
  if (!isOpen) return;
  const auto next = std::find_if(packs.begin(), packs.end(),
                                 [](PurchaseType each) { return FindProduct(each)->IsOnOffer(); });
  next == packs.end() ? ClosePopup() : Show(*next);
}

}  // namespace quill
