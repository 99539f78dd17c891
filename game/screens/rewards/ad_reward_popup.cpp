#include "game/screens/rewards/ad_reward_popup.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/ui/image.h"
#include "game/base/open_scene.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/panels/video_button.h"

namespace quill {

COMPONENT(AdRewardPopup);
COMPONENT(NextGift);

namespace {

constexpr Storage::Number taken{"newAdRewardNum"};

constexpr double closeDelay = 1;  // seconds, so that the player sees the offer first
constexpr double fewCoins = 0.6;  // scale of gold and gems, which should look smaller than items

int Taken() { return std::max<int>(0, taken); }

constexpr int goldWithoutSequence = 200;

void SendGoldVideoEvent() {
  using Events = AnalyticsEventsManager;
  if (ScenesLoader::CurrentScene == Scene::MainMenu) Events::AdsButtonMainMenu();
  if (ScenesLoader::CurrentScene == Scene::LevelMap) Events::AdsButtonLevelMap();
  if (ScenesLoader::CurrentScene == Scene::WorldMap) Events::AdsButtonWorldMap();
}

Grant ContentsOf(const AdReward& reward) {
  PlayerProgress& progress = *PlayerProgress::Instance();
  switch (reward.RewardType) {
    case RewardType::Gold:
      return {.gold = reward.Amount};
    case RewardType::Gems:
      return {.gems = reward.Amount};
    case RewardType::Armor:
      return {.items = {progress.armorsManager.ItemById(reward.Amount)}};
    case RewardType::Weapon:
      return {.items = {progress.weaponsManager.ItemById(reward.Amount)}};
    case RewardType::Set:
      return {.items = {progress.weaponsManager.Find(&Weapon::weaponType, "RocketLauncher"_template),
                        progress.armorsManager.Find(&GameItem::name, "Homemade Helmet"),
                        progress.armorsManager.Find(&GameItem::name, "Homemade Armor")}};
    default:
      return {};
  }
}

// The reward's contents. For items that the player already owns, adds their price in gold.
Grant GrantOf(const AdReward& reward) {
  Grant gift = ContentsOf(reward);
  for (const AnyItem& each : gift.items)
    if (PlayerProgress::Owns(each)) gift.gold += ItemOf(each).price;
  return gift;
}

struct Words {
  std::string title, text;
  const Sprite* picture = nullptr;
};

Words WordsForItem(const GameItem& item, const char* id, const char* title) {
  const auto* texts = Localizations::GetOutfitTranslation(item.name);
  return {Localizations::GetTranslation(id, title), texts ? texts->Description : "",
          Sprites::Find(item.imageRef)};
}

Words WordsFor(const AdReward& reward) {
  PlayerProgress& progress = *PlayerProgress::Instance();
  const auto amount = [&](const char* id, const char* text) {
    return fmt::format(fmt::runtime(Localizations::GetTranslation(id, text)), reward.Amount);
  };
  switch (reward.RewardType) {
    case RewardType::Gems:
      return {Localizations::GetTranslation("FREEGEMS", "Free gems"),
              amount("UGETGEMS", "One short video, and {0} gems are yours!"),
              Sprites::Find("ui/currency/gem-1")};
    case RewardType::Armor: {
      const Armor& armor = *progress.armorsManager.ItemById(reward.Amount);
      return armor.armorType == ArmorType::Helmet ? WordsForItem(armor, "FREEHLMT", "Free helmet")
                                                  : WordsForItem(armor, "FREEARMR", "Free armour");
    }
    case RewardType::Weapon:
      return WordsForItem(*progress.weaponsManager.ItemById(reward.Amount), "FREEBZKA", "Free weapon");
    case RewardType::Set:
      return {Localizations::GetTranslation("0FREESET", "Free set"),
              Localizations::GetTranslation(
                  "SETDESCR", "A colander, a suit of pans and a drainpipe that shoots. All home-made."),
              Sprites::Find("ui/packs/gift-set")};
    default:
      return {Localizations::GetTranslation("00000109", "Free gold"),
              amount("UGETGOLD", "One short video, and {0} <sprite=ui/currency/gold> are yours!"),
              Sprites::Find("ui/currency/gold-1")};
  }
}

std::string WhereToFindInShop(RewardType type) {
  switch (type) {
    case RewardType::Armor:
      return Localizations::GetTranslation("AVARMTAB", "In the shop, under Armour");
    case RewardType::Weapon:
      return Localizations::GetTranslation("AVWPNTAB", "In the shop, under Weapons");
    case RewardType::Set:
      return Localizations::GetTranslation("WPNARMTB", "In the shop, under Weapons and Armour");
    default:
      return "";
  }
}

}  // namespace

void AdRewardPopup::Describe(Type<AdRewardPopup>& type) {
  using Popup = AdRewardPopup;
  type.InheritFrom<PopUp>();
  type.AddChildReferences<&Popup::title, &Popup::text, &Popup::shopInfoText, &Popup::standartGlow,
                          &Popup::weaponGlow, &Popup::newAdsRewardImage, &Popup::watchAdBtn, &Popup::okBtn>();
}

bool AdRewardPopup::IsGiftSequenceEnabled() {
  return RemoteData::AdsRewardSettings && RemoteData::AdsRewardSettings->NewDesignEnabled;
}

bool AdRewardPopup::IsGiftAvailable() { return !UIManager::IsTimerActive(); }

AdReward AdRewardPopup::GetAdReward(int rewardIndex) {
  if (!IsGiftSequenceEnabled()) return {.RewardType = RewardType::Gold, .Amount = goldWithoutSequence};
  const auto& rows = PlayerProgress::Instance()->rewardsManager.adRewards;
  const int variant = RemoteData::AdsRewardSettings ? RemoteData::AdsRewardSettings->RewardsVariant : 0;
  const bool isKnown = variant >= 1 && variant <= static_cast<int>(rows.size());
  const std::vector<AdReward>& row = rows.at(isKnown ? variant - 1 : 0).AdRewards;
  const bool isInRow = rewardIndex >= 0 && rewardIndex < static_cast<int>(row.size());
  return isInRow ? row[rewardIndex] : row.back();
}

void AdRewardPopup::OnStart() {
  watchAdBtn->watched.Add(this, &AdRewardPopup::OnAdsWatched);
  okBtn->clicked.Add(this, [this] { ClosePopup(); });
}

void AdRewardPopup::OpenPopup(bool independentUpdate, std::function<void()> onComplete) {
  Show(GetAdReward(Taken()));
  closeBtn->Object().SetActive(false);
  Invoke(&AdRewardPopup::ShowCloseBtn, closeDelay);
  PopUp::OpenPopup(independentUpdate, std::move(onComplete));
}

void AdRewardPopup::ShowCloseBtn() { UIEffects::PanelOpenTransition(closeBtn->Object()); }

void AdRewardPopup::Show(const AdReward& reward) {
  const Words words = WordsFor(reward);
  title->SetText(words.title);
  text->SetText(words.text);
  newAdsRewardImage->sprite = words.picture;
  const bool isMoney = reward.RewardType == RewardType::Gold || reward.RewardType == RewardType::Gems;
  newAdsRewardImage->Object().SetLocalScale(isMoney ? Vec2{fewCoins, fewCoins} : Vec2{1, 1});
  const bool isWeapon = reward.RewardType == RewardType::Weapon;
  weaponGlow->SetActive(isWeapon);
  standartGlow->SetActive(!isWeapon);
  shopInfoText->SetText(WhereToFindInShop(reward.RewardType));
  shopInfoText->Object().SetActive(false);
  watchAdBtn->Object().SetActive(true);
  okBtn->Object().SetActive(false);
}

void AdRewardPopup::OnAdsWatched() {
  const AdReward reward = GetAdReward(Taken());
  if (IsGiftSequenceEnabled())
    taken = Taken() + 1;
  else
    SendGoldVideoEvent();
  const Grant gift = GrantOf(reward);
  PlayerProgress::Instance()->Give(gift);
  UIManager::ActivateAdTimers();
  MoneyUIManager::AnimateCoins(gift.gold > 0, gift.gems > 0);

  Localizations::GetTranslation("00000124", "Congratulations!", title.Get());
  Localizations::GetTranslation("RWRDRCVD", "You received your reward!", text.Get());
  shopInfoText->Object().SetActive(true);
  watchAdBtn->Object().SetActive(false);
  okBtn->Object().SetActive(true);
}

void NextGift::OnStart() {
  AdRewardPopup* popup = AdRewardPopup::Instance();
  if (!popup || !PlayerProgress::Instance()) return;  // build/look renders the scene without player data
  const auto show = [this] { Get<Image>()->sprite = WordsFor(AdRewardPopup::GetAdReward(Taken())).picture; };
  popup->Closing.Add(this, show);
  show();
}

}  // namespace quill
