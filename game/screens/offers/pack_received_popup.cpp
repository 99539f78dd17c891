#include "game/screens/offers/pack_received_popup.h"

#include "engine/object/fields.h"
#include "game/play/player/player_clothing.h"
#include "game/screens/offers/pack_picture.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/scene_menu.h"

namespace quill {

COMPONENT(PackReceivedPopup);

namespace {

bool IsMoney(const Product& product) { return product.picture.empty() && product.Items().empty(); }

std::string NameOf(const Product& product) {
  if (!product.title.empty()) return Localizations::GetTranslation(product.title, "");
  const auto* texts = Localizations::GetOutfitTranslation(ItemOf(product.Items().at(0)).name);
  return texts ? texts->Name : "";
}

}  // namespace

void PackReceivedPopup::Describe(Type<PackReceivedPopup>& type) {
  type.InheritFrom<OkPopup>();
  type.AddChildReferences<&PackReceivedPopup::pack, &PackReceivedPopup::text>();
}

void PackReceivedPopup::OnStart() {
  OkPopup::OnStart();
  Purchases::Bought.Add(this, &PackReceivedPopup::Show);
}

// The main menu announces packs that arrive during a fight or on the way to another scene. Money needs no
// popup, since its counters are animated.
void PackReceivedPopup::Show(PurchaseType bought) {
  const Product& product = *FindProduct(bought);
  const SceneMenu* scene = SceneMenu::Current();
  if (!IsMoney(product) && (WouldInterruptFight() || (scene && scene->IsLeavingScene()))) return;
  Purchases::hasUnannouncedPurchase = false;
  if (IsMoney(product) || Instance() != this) return;
  pack->Show(product);
  if (!product.yours.empty())
    Localizations::GetTranslation(product.yours, "", text.Get());
  else
    Localizations::GetTranslation("CUSTMPCK", "Yours now: {0}!", text.Get(), true, false, NameOf(product));
  OpenPopup();
  PlayerClothing::UpdateAllFigures();
}

bool PackReceivedPopup::ShowPostponed() {
  const Product* pack = FindProduct(std::string(Purchases::unannouncedProduct));
  if (!pack || IsMoney(*pack) || !Instance()) return false;
  Instance()->Show(pack->type);
  return true;
}

}  // namespace quill
