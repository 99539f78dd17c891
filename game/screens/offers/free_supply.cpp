#include "game/screens/offers/free_supply.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/time/date.h"
#include "engine/ui/image.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/rewards/ad_rewards_controller.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/ui_manager.h"

namespace quill {

COMPONENT(FreeSupply);

namespace {

constexpr Storage::Text lastTaken{"FreeSupplyTime"};
constexpr Storage::Number nextSupply{"AdReward"};
// The weapon that the next supply of shots is for. It is saved, so that the player gets what was shown.
constexpr Storage::Number supplyWeapon{"WeaponSupplyIndex"};
constexpr Storage::Flag isWeaponDrawn{"IsWeaponSupplySet"};

// The supplies repeat in the same order. The index is clamped, since a save from elsewhere may hold any
// number.
int NextSupplyIndex() {
  const int all = static_cast<int>(PlayerProgress::Instance()->rewardsManager.supplyRewards.size());
  return std::clamp<int>(nextSupply, 0, all - 1);
}

const AdReward& NextSupply() {
  return PlayerProgress::Instance()->rewardsManager.supplyRewards.at(NextSupplyIndex());
}

Weapon* ChooseWeaponToSupply() {
  const std::vector<Weapon*> weapons = PlayerProgress::Instance()->WeaponsForSpareShots();
  const auto drawn = std::ranges::find(weapons, supplyWeapon.Get(), &Weapon::id);
  if (isWeaponDrawn && drawn != weapons.end()) return *drawn;
  Weapon* weapon = RandomValue(weapons, Random::cosmetic);
  supplyWeapon = weapon->id;
  isWeaponDrawn = true;
  return weapon;
}

Grant GrantOf(const AdReward& supply) {
  return supply.RewardType == RewardType::Ammo ? Grant{.shots = {{ChooseWeaponToSupply(), supply.Amount}}}
                                               : MoneyOf(supply);
}

const Sprite* PictureOf(const AdReward& supply) {
  if (supply.RewardType == RewardType::Ammo) return Sprites::Find(ChooseWeaponToSupply()->projectileImageRef);
  return Sprites::Find(supply.RewardType == RewardType::Gems ? "ui/currency/gem-1" : "ui/currency/gold-1");
}

}  // namespace

void FreeSupply::Describe(Type<FreeSupply>& type) {
  type.AddChildReferences<&FreeSupply::image, &FreeSupply::quantity, &FreeSupply::freeBtn,
                          &FreeSupply::videoBtn>();
}

void FreeSupply::OnStart() {
  if (!PlayerProgress::Instance()) return;  // build/look renders the scene without player data
  freeBtn->clicked.Add(this, [this] {
    AnalyticsEventsManager::Supplies1Tapped();
    lastTaken = Date::Now().ToShortText();
    Take(AnalyticsEventsManager::Supplies1Doubled);
  });
  videoBtn->watched.Add(this, [this] {
    UIManager::ActivateAdTimers();
    Take({});
  });
  UIManager::resetTimer.Add(this, &FreeSupply::UpdateDisplay);
  UIManager::newDay.Add(this, &FreeSupply::UpdateDisplay);
  UpdateDisplay();
}

bool FreeSupply::CostsNoVideo() { return Date::FromShortText(lastTaken.Get()) != Date::Now().Midnight(); }

void FreeSupply::OnFrame() {
  const bool waits = !freeBtn->Object().ActiveSelf() && UIManager::IsTimerActive();
  videoBtn->SetInteractable(!waits);
  if (waits) UIManager::UpdateTimer({quantity});
}

void FreeSupply::UpdateDisplay() {
  const AdReward& supply = NextSupply();
  image->sprite = PictureOf(supply);
  quantity->SetText(std::to_string(supply.Amount));
  freeBtn->Object().SetActive(CostsNoVideo());
  videoBtn->Object().SetActive(!CostsNoVideo());
}

// Selects the next supply first, so that `Give` saves this choice together with the grant.
void FreeSupply::Take(std::function<void()> whenDoubled) {
  const Grant taken = GrantOf(NextSupply());
  SwitchSupply();
  AdRewardsController::Instance()->Setup(taken, true, {}, std::move(whenDoubled));
}

void FreeSupply::SwitchSupply() {
  const int all = static_cast<int>(PlayerProgress::Instance()->rewardsManager.supplyRewards.size());
  nextSupply = (NextSupplyIndex() + 1) % all;
  isWeaponDrawn = false;
  UpdateDisplay();
}

}  // namespace quill
