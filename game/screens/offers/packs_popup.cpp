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
    if (each.IsNamedPack() && each.IsOnOffer()) return each.type;
  return PurchaseType::NotDefined;
}

void PacksPopup::Describe(Type<PacksPopup>& type) {
  type.Inherit<PopUp>();
  type.Fields<&PacksPopup::packs>();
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
    Open(pack);
  });
  Purchases::Bought().Add(this, &PacksPopup::GoOn);
}

std::vector<PurchaseType> PacksPopup::OnOffer() const {
  std::vector<PurchaseType> left = packs;
  std::erase_if(left, [](PurchaseType each) { return !FindProduct(each)->IsOnOffer(); });
  return left;
}

void PacksPopup::Open(PurchaseType pack) {
  Show(pack);
  OpenPopup();
}

void PacksPopup::Show(PurchaseType pack) {
  shown = pack;
  page->Setup(*FindProduct(pack));
  DestroyAllChild(*tabs);
  int number = 0;
  for (const PurchaseType each : OnOffer()) {
    ++number;
    const Product& product = *FindProduct(each);
    const std::string& title = product.title;
    SceneObject& tab = *Assets::Instantiate("PackTab"_template, {.parent = tabs.Get()});
    Localizations::GetTranslation(title.empty() ? fmt::format("000PACK{}", number) : title, "",
                                  tab.Find("Face/name")->Get<Label>());
    tab.Find("Face/tab")->SetActive(each == pack);
    tab.Get<Button>()->clicked.Add(this, [this, each] { Show(each); });
  }
}

// To the next pack, as long as there is one.
void PacksPopup::GoOn(PurchaseType) {
  if (!isOpen) return;
  const std::vector<PurchaseType> left = OnOffer();
  left.empty() ? ClosePopup() : Show(left.front());
}

}  // namespace quill
