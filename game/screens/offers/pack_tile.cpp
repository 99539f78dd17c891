#include "game/screens/offers/pack_tile.h"

#include <algorithm>

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(PackTile);

void PackTile::Describe(Type<PackTile>& type) {
  type.AddFields<&PackTile::family>();
  type.AddChildReferences<&PackTile::image, &PackTile::title, &PackTile::btn>();
}

void PackTile::OnStart() {
  btn->clicked.Add(this, [this] { Purchases::PackRequested.Raise(shown); });
  Purchases::Bought.Add(this, &PackTile::Refresh);
  Purchases::Opened.Add(this, &PackTile::Refresh);
  if (PlayerProgress::Instance()) Refresh();
}

void PackTile::Refresh() {
  const std::vector<PurchaseType> packs = PacksForSale(family);
  Object().SetActive(!packs.empty());
  if (packs.empty()) return;
  if (std::ranges::count(packs, shown) == 0) shown = RandomValue(packs, Random::cosmetic);
  const Product& product = *FindProduct(shown);
  image->sprite = Sprites::Find(product.picture);
  Localizations::GetTranslation(product.title, "", title.Get());
  btn->GetInChildren<Label>(true)->SetText(Purchases::PriceOf(shown));
}

}  // namespace quill
