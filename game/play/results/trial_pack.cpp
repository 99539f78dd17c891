#include "game/play/results/trial_pack.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/services/store/products.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/item_card.h"
#include "game/ui/panels/localizations.h"

namespace quill {

COMPONENT(TrialPack);

namespace {

constexpr double pieceWidth = 262;
constexpr std::size_t places = 3;

}  // namespace

void TrialPack::Describe(Type<TrialPack>& type) {
  type.AddChildReferences<&TrialPack::packName, &TrialPack::discount, &TrialPack::buyBtn,
                          &TrialPack::infoBtn>();
  type.AddOptionalChildReferences<&TrialPack::packImage, &TrialPack::weaponParent, &TrialPack::skillParent,
                                  &TrialPack::pieces, &TrialPack::gemsReward, &TrialPack::noAds>();
}

void TrialPack::Setup(const Product& pack, int number) {
  const std::string& title = pack.title;
  Localizations::GetTranslation(title.empty() ? fmt::format("000PACK{}", number) : title, "", packName.Get());
  discount->SetActive(pack.discount > 0);
  discount->GetInChildren<Label>(true)->SetText(fmt::format("-{}%", pack.discount));
  packImage ? ShowPicture(pack) : ShowPieces(pack);
  buyBtn->GetInChildren<Label>(true)->SetText(Purchases::PriceOf(pack.type));
  buyBtn->clicked.Add(this, [this, type = pack.type] { Purchases::Instance()->Buy(type, *buyBtn); });
  infoBtn->clicked.Add(this, [type = pack.type] { Purchases::PackRequested.Raise(type); });
}

void TrialPack::ShowPicture(const Product& pack) const {
  const AnyItem item = pack.Items().at(0);
  const bool isFamilyPack = pack.BelongsToPackFamily(), isSkill = std::holds_alternative<Skill*>(item);
  packImage->Object().SetActive(isFamilyPack);
  if (isFamilyPack) packImage->sprite = Sprites::Find(pack.picture);
  weaponParent->SetActive(!isFamilyPack && !isSkill);
  skillParent->SetActive(!isFamilyPack && isSkill);
  for (const Ref<SceneObject>& each : {weaponParent, skillParent})
    each->Find("itemImage")->Get<Image>()->sprite = Sprites::Find(ItemOf(item).imageRef);
}

// Shows gold instead of items that the player already owns.
void TrialPack::ShowPieces(const Product& pack) const {
  std::size_t shown = 0;
  const auto add = [&](const TemplateName& card) -> ItemCard& {
    SceneObject* made = Assets::Instantiate(card, {.parent = pieces.Get()});
    made->SetLocalPosition({pieceWidth * static_cast<double>(shown++), 0});
    return *made->Get<ItemCard>();
  };
  for (const AnyItem& each : pack.Items())
    if (PlayerProgress::Owns(each))
      add("TrialGold"_template).ShowMoney(ItemOf(each).price);
    else
      add(std::holds_alternative<Weapon*>(each) ? "TrialWeapon"_template : "TrialPiece"_template).Show(each);
  if (pack.gold > 0 && shown < places) add("TrialGold"_template).ShowMoney(pack.gold);
  gemsReward->SetActive(pack.gems > 0);
  gemsReward->GetInChildren<Label>(true)->SetText(fmt::format("+{}", pack.gems));
  noAds->SetActive(pack.noAds && PurchaiseIAP::IsAdsEnabled());
}

}  // namespace quill
