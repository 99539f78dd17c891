#include "game/play/results/extra_popup.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/ui/image.h"
#include "game/play/display/level_ui.h"
#include "game/play/level/level_events.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/subscriptions_manager.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/services/store/purchases.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/video_button.h"

namespace quill {

COMPONENT(ExtraTile);
COMPONENT(PopupExtraAmmo);
COMPONENT(PopupExtraMana);

using Events = AnalyticsEventsManager;

namespace {

constexpr int forVideo = 2;

// Shows the shots in two rows. If their number is odd, the lower row is longer.
void ShowShotsInTwoRows(const SceneObject& rows, int shots) {
  for (const auto& [row, length] : {std::pair{"Upper", shots / 2}, {"Lower", shots - shots / 2}})
    for (int i = 1; SceneObject* shot = rows.Find(fmt::format("{}/{}", row, i)); ++i)
      shot->SetActive(i <= length);
}

}  // namespace

void ExtraTile::Describe(Type<ExtraTile>& type) {
  type.AddChildReferences<&ExtraTile::quantityText, &ExtraTile::buyBtn, &ExtraTile::icon>();
  type.AddOptionalChildReferences<&ExtraTile::vipPriceTag, &ExtraTile::projectileImage>();
}

void ExtraPopup::Describe(Type<ExtraPopup>& type) {
  type.InheritFrom<PopUp>();
  type.AddFields<&ExtraPopup::tiles, &ExtraPopup::noMoney>();
  type.AddChildReferences<&ExtraPopup::received>();
}

void ExtraPopup::OnStart() {
  for (int i = 0; i < forVideo; ++i) tiles[i]->buyBtn->clicked.Add(this, [this, i] { Buy(i); });
  tiles[forVideo]->buyBtn->Get<VideoButton>()->watched.Add(this, &ExtraPopup::Receive);
  received->Closing.Add(this, [this] { ClosePopup(); });
  Purchases::Bought.Add(this, [this](PurchaseType) { ShowPrices(); });  // VIP members pay less
  PlayerProgress::Instance()->moneyChanged.Add(this, &ExtraPopup::ShowPrices);
}

void ExtraPopup::Show(const std::array<Offer, 3>& newOffers, bool areForGold) {
  offers = newOffers;
  isPriceInGold = areForGold;
  for (int i = 0; i < static_cast<int>(offers.size()); ++i) {
    Label* quantity = tiles[i]->quantityText.Get();
    const std::string amount = std::to_string(offers[i].amount);
    if (i == forVideo)
      Localizations::GetTranslation("00000060", "Free x{0}", quantity, false, false, amount);
    else
      Localizations::GetTranslation("00000061", "Buy x{0}", quantity, false, false, amount);
  }
  ShowPrices();
  OpenPopup();
}

int ExtraPopup::PriceOf(int offer) const {
  return offers[offer].price / (SubscriptionsManager::IsVIP() ? 2 : 1);
}

// Grays out prices that the player can't afford. Tapping one leads to an offer of more money.
void ExtraPopup::ShowPrices() {
  const PlayerProgress& player = *PlayerProgress::Instance();
  const std::int64_t purse = isPriceInGold ? player.Gold() : player.Gems();
  for (int i = 0; i < forVideo; ++i) {
    const ExtraTile& tile = *tiles[i];
    tile.buyBtn->Get<Image>()->grey = purse < PriceOf(i);
    tile.buyBtn->GetInChildren<Label>(true)->SetText(std::to_string(PriceOf(i)));
    tile.icon->sprite = Sprites::Find(isPriceInGold ? "ui/currency/gold" : "ui/currency/gem");
    tile.vipPriceTag->SetActive(SubscriptionsManager::IsVIP());
  }
}

void ExtraPopup::OpenPopup(bool independentUpdate, std::function<void()> onComplete) {
  if (isOpen) return;
  timeStop = Time::Stop();
  LevelUI::HideLevelUI();
  MoneyUIManager::ShowButtons(true, true);
  PopUp::OpenPopup(independentUpdate, std::move(onComplete));
}

void ExtraPopup::ClosePopup(bool independentUpdate, std::function<void()> onComplete) {
  timeStop.Release();
  LevelUI::ShowLevelUI();
  MoneyUIManager::ShowButtons(false, true);
  PopUp::ClosePopup(independentUpdate, std::move(onComplete));
}

void ExtraPopup::Buy(int offer) {
  if (!timeStop) return;  // the popup is already closing: this is a second tap
  if (IsFull()) return ClosePopup();
  ReportChosenOffer(offer);
  Grant bought = GrantKeptAfterLevel(offers[offer].amount);
  (isPriceInGold ? bought.gold : bought.gems) = -PriceOf(offer);
  if (PlayerProgress::Instance()->Give(bought)) {
    Deliver(offers[offer].amount);
    ClosePopup();
  } else {
    noMoney->isGold = isPriceInGold;
    noMoney->OpenPopup();
  }
}

void ExtraPopup::Receive() {
  ReportChosenOffer(forVideo);
  OnVideoWatched();
  PlayerProgress::Instance()->Give(GrantKeptAfterLevel(offers[forVideo].amount));
  Deliver(offers[forVideo].amount);
  received->OpenPopup();
}

// --- Shots

void PopupExtraAmmo::OnStart() {
  ExtraPopup::OnStart();
  LevelEvents::shotsRequested.Add(this, &PopupExtraAmmo::Setup);
}

void PopupExtraAmmo::Setup(Weapon* wanted) {
  if (!wanted) return;
  weapon = wanted;
  const int load = PlayedLevel::Current().ShotsFor(*weapon);
  std::array<Offer, 3> offers{Offer{1}, {load / 2 + 1}, {load}};
  for (Offer& each : offers) each.price = each.amount * weapon->projectilePriceInGame;
  if (weapon->UseExactAmountAndPrices)
    offers = {Offer{weapon->GameProjectileAmount1, weapon->GameProjectilesPrice1},
              {weapon->GameProjectileAmount2, weapon->GameProjectilesPrice2},
              {weapon->GameProjectileAmount3}};
  for (Offer& each : offers)
    if (each.amount == weapon->maxAmmo) each.amount = load;
  const Sprite* shot = Sprites::Find(weapon->projectileImageRef);
  for (const Ref<ExtraTile>& tile : tiles)
    for (Image* each : tile->projectileImage->GetAllInChildren<Image>(true)) each->sprite = shot;
  received->background->Find("Picture")->Get<Image>()->sprite = shot;
  for (const int offer : {1, 2}) ShowShotsInTwoRows(*tiles[offer]->projectileImage, offers[offer].amount);
  tiles[forVideo]->buyBtn->SetInteractable(std::ranges::count(weaponsRefilledByVideo, weapon) == 0);
  Show(offers, weapon->projectileCostGold);
}

// The player can open the gem shop from this popup and buy a pack that replaces the weapon. In that case, the
// popup closes right after the shop.
void PopupExtraAmmo::OnFrame() {
  const PlayerController* player = PlayerDynamicHolder::Player();
  if (Topmost() == this && player && !player->loadout->Has(*weapon)) ClosePopup();
}

void PopupExtraAmmo::Deliver(int amount) {
  if (PlayerController* player = PlayerDynamicHolder::Player()) player->loadout->AddAmmo(weapon, amount);
  LevelEvents::ammoBought.Raise(weapon);
}

void PopupExtraAmmo::ReportChosenOffer(int offer) const {
  constexpr std::array events{Events::BulletsForGems1, Events::BulletsForGems2, Events::BulletsForAds};
  events[offer]();
}

// --- Mana

void PopupExtraMana::Describe(Type<PopupExtraMana>& type) {
  type.InheritFrom<ExtraPopup>();
  type.AddFields<&PopupExtraMana::manaPrice, &PopupExtraMana::amounts>();
}

void PopupExtraMana::OnStart() {
  ExtraPopup::OnStart();
  LevelEvents::manaRequested.Add(this, &PopupExtraMana::Setup);
}

void PopupExtraMana::Setup() {
  Show({Offer{amounts[0], amounts[0] * manaPrice}, {amounts[1], amounts[1] * manaPrice}, {amounts[2]}},
       false);
}

// Mana also grows while the popup is open or the game is in the background.
bool PopupExtraMana::IsFull() const {
  const PlayerProgress& player = *PlayerProgress::Instance();
  return player.CurrentMana() >= player.MaxMana();
}

void PopupExtraMana::ReportChosenOffer(int offer) const {
  constexpr std::array events{Events::ManaForGems1, Events::ManaForGems2, Events::ManaForAds};
  events[offer]();
}

}  // namespace quill
