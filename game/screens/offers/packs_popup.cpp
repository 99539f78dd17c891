#include "game/screens/offers/packs_popup.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/ui/frame.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/save/storage.h"
#include "game/screens/offers/pack_page.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/ui_effects.h"

namespace quill {

COMPONENT(PackTab);
COMPONENT(PacksPopup);

namespace {

constexpr Storage::Flag wasDestructionShown{"IsFirstTimeDestruction"};

}  // namespace

void PackTab::Describe(Type<PackTab>& type) {
  type.AddChildReferences<&PackTab::packName, &PackTab::light>();
}

void PacksPopup::Describe(Type<PacksPopup>& type) {
  type.InheritFrom<PopUp>();
  type.AddFields<&PacksPopup::family>();
  type.AddChildReferences<&PacksPopup::tabs, &PacksPopup::page>();
}

void PacksPopup::OnStart() {
  Purchases::PackRequested.Add(this, [this](PurchaseType pack) {
    const Product& wanted = *FindProduct(pack);
    if (!Sells(wanted)) return;
    if (wanted.BelongsToPackFamily()) AnalyticsEventsManager::OpenPacks(pack);
    Open(pack);
  });
  Purchases::Bought.Add(this, [this](PurchaseType bought) {
    if (isOpen) OnBought(bought);
  });
  // The store may have restored the pack on display.
  Purchases::Opened.Add(this, [this] {
    if (isOpen) PlayerProgress::IsBought(shown) ? ClosePopup() : Show(shown);
  });
}

// Opens the destruction pack when it is available for the first time, afterwards a random one.
void PacksPopup::OfferOnePackOf(PackFamily family) {
  const std::vector<PurchaseType> packs = PacksForSale(family);
  const bool isNew = !wasDestructionShown && std::ranges::count(packs, PurchaseType::DestructionPack) > 0;
  if (isNew) wasDestructionShown = true;
  Purchases::PackRequested.Raise(isNew ? PurchaseType::DestructionPack
                                       : RandomValue(packs, Random::cosmetic));
}

std::vector<PurchaseType> PacksPopup::OfferedPacks() const { return PacksForSale(family); }

void PacksPopup::Open(PurchaseType pack) {
  Show(pack);
  OpenPopup();
}

void PacksPopup::Show(PurchaseType pack) {
  shown = pack;
  page->Setup(*FindProduct(pack));
  DestroyAllChild(*tabs);
  int number = 0;
  for (const PurchaseType each : OfferedPacks()) {
    ++number;
    const Product& product = *FindProduct(each);
    const std::string& title = product.title;
    const PackTab& tab = *Assets::Instantiate("PackTab"_template, {.parent = tabs.Get()})->Get<PackTab>();
    Localizations::GetTranslation(title.empty() ? fmt::format("000PACK{}", number) : title, "",
                                  tab.packName.Get());
    tab.light->SetActive(each == pack);
    tab.Get<Button>()->clicked.Add(this, [this, each] { Show(each); });
  }
}

void PacksPopup::OnBought(PurchaseType) {
  const std::vector<PurchaseType> left = OfferedPacks();
  if (left.empty()) return ClosePopup();
  // The store may have delivered another product, which was paid earlier.
  Show(PlayerProgress::IsBought(shown) ? left.front() : shown);
}

}  // namespace quill
