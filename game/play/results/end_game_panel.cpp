// The panel's first and second page after a victory.
#include "game/play/results/end_game_panel.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "game/base/open_scene.h"
#include "game/play/display/level_ui.h"
#include "game/play/level/level_events.h"
#include "game/play/level/level_progression.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_loadout.h"
#include "game/play/results/endgame_ui_player.h"
#include "game/play/results/victory_report.h"
#include "game/profile/progress/level_info.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/common_popups.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/money_animations.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(EndGamePanel);

using Events = AnalyticsEventsManager;

namespace {

constexpr double barTime = 2, goldTime = 1.5, gemsTime = 0.4;
constexpr double buttonsDelay = 1.5;  // and as long again until "No thanks"
constexpr double riseTime = 0.3;
constexpr double starsRise = 170, rewardRise = 270, doubleRise = 91;

// Runs a scale up and back to where it rests.
void Swell(SceneObject& object, double scale, double seconds) {
  Tween::Scale(object, object.LocalScale() * scale, seconds).BackAndForth(2);
}

void ReportExtra(const Events::PlainEvent& event, const Events::PlainEvent& inTutorial) {
  if (LevelInfo::Level == 1) inTutorial();
  event();
}

void Rise(const Ref<UiFrame>& frame, double height) {
  Tween::To(
      frame.Get(), frame->Position().y + height, riseTime, [frame] { return frame->Position().y; },
      [frame](double y) {
        frame->SetPosition({frame->Position().x, y});
      });
}

}  // namespace

void EndGamePanel::Describe(Type<EndGamePanel>& type) {
  using Panel = EndGamePanel;
  type.Parts<&Panel::panel, &Panel::buttons, &Panel::column, &Panel::plate, &Panel::stand, &Panel::winBanner,
             &Panel::loseBanner, &Panel::stars, &Panel::progressBar, &Panel::chips, &Panel::yourRewardsText,
             &Panel::rewardBox, &Panel::goldRewardAmount, &Panel::gemsParent, &Panel::gemsRewardAmount,
             &Panel::chickenBonus, &Panel::chickenImage, &Panel::increaseCoinBtn, &Panel::increaseGemsBtn,
             &Panel::doubleRewardsBtn, &Panel::noThanksBtn, &Panel::getRewardBtn, &Panel::ways,
             &Panel::continueBtn, &Panel::restartBtn, &Panel::retryBtn, &Panel::mapBtn, &Panel::shopBtn,
             &Panel::hand, &Panel::uiPlayer, &Panel::uiPlayerGlow, &Panel::confetti, &Panel::winner,
             &Panel::noShotsLeft, &Panel::rewardIncreasedPopup, &Panel::doubledPopup, &Panel::revivedPopup,
             &Panel::revivePanel, &Panel::reviveBtn, &Panel::dontReviveBtn>();
  type.PartNamed<&Panel::starsParent>("Stars");
}

void EndGamePanel::OnStart() { LevelProgression::OnceInitialized(*this, &EndGamePanel::Init); }

void EndGamePanel::Init() {
  // Only a trial needs its panel, which takes the result's place.
  if (LevelInfo::IsTrialLevel) Assets::Instantiate("TrialLevelEndPanel", {.parent = Object().Parent()});
  const LevelReward& reward = Reward();
  const std::array forStars{reward.Star_1_reward, reward.Star_2_reward, reward.Star_3_reward};
  for (std::size_t i = 0; i < forStars.size(); ++i)
    chips[i]->GetInChildren<Label>(true)->SetText("+" + std::to_string(forStars[i]));
  increaseCoinBtn->GetInChildren<Label>(true)->SetText(
      fmt::format("<sprite=ui/currency/gold>+{}", reward.ExtraGold));
  increaseGemsBtn->GetInChildren<Label>(true)->SetText(
      fmt::format("<sprite=ui/currency/gem>+{}", reward.ExtraGems));
  if (LevelInfo::IsTowerLevel)
    for (const Ref<Image>& star : stars) star->sprite = Sprites::Find("ui/icons/key-empty");

  getRewardBtn->clicked.Add(this, &EndGamePanel::GetRewards);
  noThanksBtn->clicked.Add(this, &EndGamePanel::GetRewards);
  doubleRewardsBtn->clicked.Add(this, &EndGamePanel::ReportDoubling);
  doubleRewardsBtn->watched.Add(this, &EndGamePanel::DoubleRewards);
  increaseCoinBtn->clicked.Add(this, [] { ReportExtra(Events::MoreCoins, Events::TutorialMoreCoins); });
  increaseCoinBtn->watched.Add(this, [this] { GetExtra(true); });
  increaseGemsBtn->clicked.Add(this, [] { ReportExtra(Events::MoreCrystals, Events::TutorialMoreCrystals); });
  increaseGemsBtn->watched.Add(this, [this] { GetExtra(false); });
  doubledPopup->Closing.Add(this, &EndGamePanel::RewardDoubled);
  continueBtn->clicked.Add(this, &EndGamePanel::Continue);
  mapBtn->clicked.Add(this, &EndGamePanel::Continue);
  shopBtn->clicked.Add(this, [this] { LoadScene(ScenesLoader::Shop_Scene_Index); });
  restartBtn->clicked.Add(this, &EndGamePanel::RestartLevel);
  retryBtn->clicked.Add(this, &EndGamePanel::RestartLevel);
  reviveBtn->clicked.Add(this, [] { Events::ReviveAdsYes(); });
  reviveBtn->watched.Add(this, &EndGamePanel::TakeAnotherLife);
  reviveBtn->brokenOff.Add(this, &EndGamePanel::GiveUp);
  dontReviveBtn->clicked.Add(this, &EndGamePanel::DontRevive);
  revivedPopup->Closing.Add(this, &EndGamePanel::Revive);

  LevelEvents::levelWon.Add(this, [this](float success) { ShowLevelCompletedPanel(true, success); });
  LevelEvents::levelLost.Add(this, &EndGamePanel::Defeated);
  LevelEvents::lifeOffered.Add(this, &EndGamePanel::ShowRevivePanel);
  if (LevelUI* display = LevelUI::Instance())
    display->menuSwitched.Add(this, [this](bool shown) { GiveWay(!shown); });
}

const LevelReward& EndGamePanel::Reward() const {
  static const LevelReward none;
  const PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return none;
  const auto& table = LevelInfo::IsTowerLevel ? progress->rewardsManager.towerLevelRewards
                                              : progress->rewardsManager.levelRewards;
  const auto level = static_cast<std::size_t>(std::max(0, LevelInfo::Level));
  return level < table.size() ? table[level] : none;
}

void EndGamePanel::Pay(int gold, int gems) {
  finalGoldValue += gold;
  finalGemsValue += gems;
  if (const MoneyUIManager* bar = MoneyUIManager::Instance()) {
    goldNews = bar->gold->waits.Take();
    gemsNews = bar->gems->waits.Take();
  }
  PlayerProgress::Instance()->Give({.gold = gold, .gems = gems});
}

void EndGamePanel::TellOfMoney(bool isGold, bool isGems) {
  goldNews.Release();
  gemsNews.Release();
  if (MoneyUIManager* bar = MoneyUIManager::Instance()) bar->AnimateCoins(isGold, isGems);
}

void EndGamePanel::Count(const Ref<Label>& text, int from, int to, double seconds) {
  counting.push_back(Tween::Value(this, from, to, seconds, [text](double amount) {
                       text->SetText(MoneyAnimations::ParseLongToMoney(std::lround(amount)));
                     }).With(Ease::Linear));
}

// A tap hurries what only counts, and the buttons that wait for it.
void EndGamePanel::HurryCounting() {
  isHurried = wasShown;
  while (!counting.empty())
    for (Tween& each : std::exchange(counting, {}))
      if (each.Playing()) each.Complete();
}

// --- The result

void EndGamePanel::ShowLevelCompletedPanel(bool win, float successRate) {
  if (LevelInfo::IsTrialLevel || std::exchange(wasShown, true)) return;
  hasWon = win;
  const int unlocked = UnlockedRewards();
  if (win) {
    Record(successRate);
    PayVictory(successRate, unlocked);
    ReportVictory();
    if (SoundManager* sounds = SoundManager::Instance()) sounds->PlayWinSound();
  } else {
    PayConsolation();
  }

  winBanner->SetActive(win);
  loseBanner->SetActive(!win);
  winner->SetActive(!win);
  uiPlayer->Object().SetActive(win);
  uiPlayerGlow->SetActive(win);
  confetti->SetActive(win);
  const PlayerController* player = PlayerDynamicHolder::Player();
  noShotsLeft->SetActive(!win && player && !player->isDead && player->loadout->HasShotEverything());
  TryShowMrecAd();
  for (int i = 0; i < static_cast<int>(chips.size()); ++i) chips[i]->SetActive(i >= unlocked);
  if (LevelUI* display = LevelUI::Instance()) display->HideLevelUI();
  if (MoneyUIManager* bar = MoneyUIManager::Instance()) bar->ShowButtons(true, false);
  panel->SetActive(true);
  UIEffects::PanelOpenTransition(plate->Object(), {.oldScale = plate->Object().LocalScale()});
  if (win) uiPlayer->SetPlayerIdle();
  Start(win ? ShowVictory(successRate, unlocked) : ShowDefeat());
}

// Rewards of stars that an earlier win brought are not shown again.
int EndGamePanel::UnlockedRewards() const {
  const PlayerProgress* progress = PlayerProgress::Instance();
  const auto& history = LevelInfo::IsTowerLevel ? progress->TowerLevelsHistory() : progress->LevelsHistory();
  const auto best = history.find(LevelInfo::Level);
  return best == history.end() ? 0 : PlayerProgress::StarsOf(best->second);
}

void EndGamePanel::Record(float successRate) {
  PlayerProgress& progress = *PlayerProgress::Instance();
  if (LevelInfo::IsTowerLevel)
    progress.CompleteTowerLevel(LevelInfo::Level, successRate);
  else
    progress.CompleteLevel(LevelInfo::Level, successRate);
  Storage::SetBool(LevelInfo::IsTowerLevel ? "ContinueAfterTowerLevel" : "ContinueAfterLevel", true);
}

void EndGamePanel::PayVictory(float successRate, int unlocked) {
  const LevelReward& reward = Reward();
  const int won = PlayerProgress::StarsOf(successRate);
  int gold = reward.GoldReward, gems = 0;
  if (won >= 2 && unlocked <= 1)
    gold += reward.Star_1_reward + reward.Star_2_reward;
  else if (won >= 1 && unlocked == 0)
    gold += reward.Star_1_reward;
  if (won == 3 && unlocked <= 2) {
    const Pet* pet = PlayerProgress::Instance()->GetPet();
    gems = reward.Star_3_reward + reward.GemsReward + (pet && !LevelInfo::IsTowerLevel ? pet->extraGems : 0);
  }
  Pay(gold, gems);
}

// --- First page

Routine EndGamePanel::ShowVictory(float successRate, int unlocked) {
  const double won = PlayerProgress::StarsOf(successRate) / 3.0;  // it ends where the last star lights
  counting.push_back(Tween::Value(this, 0, won, barTime, [this, unlocked](double value) {
                       progressBar->SetValue(value);
                       while (starsShown < PlayerProgress::StarsOf(static_cast<float>(value)))
                         ShowStar(starsShown++, unlocked);
                     }).With(Ease::Linear));
  Count(goldRewardAmount, 0, finalGoldValue, goldTime);
  goldNews.Release();

  co_await WaitForButtons();
  UIEffects::PanelOpenTransition(doubleRewardsBtn->Object());
  ShowDoubling();
  co_await WaitForButtons();
  if (!isFirstPanel) co_return;
  if (doubleRewardsBtn->Object().ActiveSelf())
    UIEffects::PanelOpenTransition(noThanksBtn->Object());
  else
    GetRewards();
}

Routine EndGamePanel::WaitForButtons() {
  for (double left = buttonsDelay; left > 0 && !isHurried; left -= Time::Delta()) co_await NextFrame();
}

void EndGamePanel::ShowStar(int star, int unlocked) {
  stars[star]->sprite = Sprites::Find(LevelInfo::IsTowerLevel ? "ui/icons/key" : "ui/icons/star");
  Swell(stars[star]->Object(), 1.5, 0.2);
  Assets::Instantiate(
      "StarBurst", {.position = stars[star]->Object().Position(), .parent = starsParent->Object().Parent()});
  if (unlocked <= star) Swell(*chips[star], 1.3, 0.3);
  SoundManager::PlayOnce(AudioType::Level_Stars);
  if (star == 0) uiPlayer->SetPlayerVictory();
  if (star != 2 || finalGemsValue == 0) return;
  gemsParent->SetActive(true);
  const LevelReward& reward = Reward();
  const int gems = reward.Star_3_reward + reward.GemsReward;
  Count(gemsRewardAmount, 0, gems, gemsTime);
  gemsNews.Release();
  if (finalGemsValue > gems) Start(ShowChickenBonus());
}

// The hen has found one more.
Routine EndGamePanel::ShowChickenBonus() {
  constexpr double growing = 0.225;
  co_await Seconds(gemsTime + 1);
  chickenImage->sprite = Sprites::Find(PlayerProgress::Instance()->GetPet()->imageRef);
  gemsRewardAmount->SetText(std::to_string(finalGemsValue));
  chickenBonus->SetActive(true);
  chickenBonus->SetLocalScale({});
  co_await Tween::Scale(*chickenBonus, {0.7, 0.7}, growing).With(Ease::OutBack);
  co_await Seconds(1);
  co_await Tween::Scale(*chickenBonus, {}, growing);
}

// --- Second page

void EndGamePanel::GetRewards() {
  if (!std::exchange(isFirstPanel, false)) return;
  if (LevelInfo::Level == 1 && doubleRewardsBtn->Object().ActiveSelf()) Events::TutorialNoThanks();
  const bool hasGems = gemsParent->ActiveSelf();
  if (hasGems) {
    UIEffects::PanelOpenTransition(increaseGemsBtn->Object());
  } else {
    UiFrame* alone = increaseCoinBtn->Get<UiFrame>();
    alone->SetPosition({0, alone->Position().y});
    alone->SetSize(doubleRewardsBtn->Get<UiFrame>()->Size());
  }
  UIEffects::PanelOpenTransition(increaseCoinBtn->Object());
  UIEffects::PanelCloseTransition(*winBanner);
  UIEffects::PanelCloseTransition(progressBar->Object());
  for (const Ref<SceneObject>& chip : chips)
    if (chip->ActiveSelf()) UIEffects::PanelCloseTransition(*chip);
  Rise(starsParent, starsRise);
  Rise(yourRewardsText, rewardRise);
  Rise(rewardBox, rewardRise);
  Rise(Ref(doubleRewardsBtn->Get<UiFrame>()), doubleRise);
  Start(AnimateButtons());
}

// --- More for a video. It is paid once, when the video has been watched; the popup only tells of it.

// How much it adds, so that the better of two videos can be told.
void EndGamePanel::ShowDoubling() const {
  doubleRewardsBtn->GetInChildren<Label>(true)->SetText(
      fmt::format("{} <sprite=ui/currency/gold>+{}", Localizations::GetTranslation("00DOUBLE", "Double"),
                  MoneyAnimations::ParseLongToMoney(finalGoldValue)));
}

void EndGamePanel::ReportDoubling() {
  const bool isFirstLevel = LevelInfo::Level == 1;
  if (isFirstPanel) {
    if (isFirstLevel) Events::TutorialDoubleReward1();
    Events::DoubleReward1();
  } else {
    Events::DoubleReward2();
    if (isFirstLevel) Events::TutorialDoubleReward2();
  }
}

void EndGamePanel::DoubleRewards() {
  if (!doubleRewardsBtn->Object().ActiveSelf()) return;
  doubleRewardsBtn->Object().SetActive(false);
  Pay(finalGoldValue, finalGemsValue);
  if (noThanksBtn->Object().ActiveSelf()) {
    noThanksBtn->Object().SetActive(false);
    getRewardBtn->Object().SetActive(true);
  }
  doubledPopup->OpenPopup();
}

void EndGamePanel::RewardDoubled() {
  Count(goldRewardAmount, finalGoldValue / 2, finalGoldValue, 0.8);
  if (finalGemsValue > 0) Count(gemsRewardAmount, finalGemsValue / 2, finalGemsValue, 0.8);
  TellOfMoney(true, finalGemsValue > 0);
}

void EndGamePanel::GetExtra(bool isGold) {
  SceneObject& button = (isGold ? increaseCoinBtn : increaseGemsBtn)->Object();
  if (!button.ActiveSelf()) return;
  button.SetActive(false);
  const int amount = isGold ? Reward().ExtraGold : Reward().ExtraGems;
  const int before = isGold ? finalGoldValue : finalGemsValue;
  isGold ? Pay(amount, 0) : Pay(0, amount);
  ShowDoubling();
  rewardIncreasedPopup->Closing.Clear();
  rewardIncreasedPopup->Closing.Add(this, [this, isGold, amount, before] {
    Count(isGold ? goldRewardAmount : gemsRewardAmount, before, before + amount, 0.8);
    TellOfMoney(isGold, !isGold);
  });
  rewardIncreasedPopup->OpenPopup(isGold, amount, true);
}

}  // namespace quill
