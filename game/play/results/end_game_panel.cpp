#include "game/play/results/end_game_panel.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/play/display/level_ui.h"
#include "game/play/level/level_progression.h"
#include "game/play/results/endgame_ui_player.h"
#include "game/play/results/revive_offer.h"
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

const LevelReward& Reward() { return Ladder::Of(Played::Now()).RewardOf(Played::Now().number); }

constexpr double barTime = 2, goldTime = 1.5, gemsTime = 0.4;
constexpr double buttonsDelay = 1.5;  // and as long again until "No thanks"
constexpr double riseTime = 0.3;
constexpr double starsRise = 170, rewardRise = 270, doubleRise = 91;

// Runs a scale up and back to where it rests.
void Swell(SceneObject& object, double scale, double seconds) {
  Tween::Scale(object, object.LocalScale() * scale, seconds).BackAndForth(2);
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
             &Panel::hand, &Panel::uiPlayer, &Panel::uiPlayerGlow, &Panel::confetti, &Panel::victor,
             &Panel::noShotsLeft, &Panel::rewardIncreasedPopup, &Panel::doubledPopup>();
  type.PartNamed<&Panel::starsParent>("Stars");
}

void EndGamePanel::OnStart() { LevelProgression::OnceInitialized(*this, &EndGamePanel::Init); }

void EndGamePanel::Init() {
  // Only a trial needs its panel, which takes the result's place.
  const Played& played = Played::Now();
  if (played.IsTrial()) Assets::Instantiate("TrialLevelEndPanel"_template, {.parent = Object().Parent()});
  const LevelReward& reward = Reward();
  const std::array forStars{reward.Star_1_reward, reward.Star_2_reward, reward.Star_3_reward};
  for (std::size_t i = 0; i < forStars.size(); ++i)
    chips[i]->GetInChildren<Label>(true)->SetText("+" + std::to_string(forStars[i]));
  increaseCoinBtn->GetInChildren<Label>(true)->SetText(
      fmt::format("<sprite=ui/currency/gold>+{}", reward.ExtraGold));
  increaseGemsBtn->GetInChildren<Label>(true)->SetText(
      fmt::format("<sprite=ui/currency/gem>+{}", reward.ExtraGems));
  for (const Ref<Image>& star : stars)
    star->sprite = Sprites::Find(Ladder::Of(played).star + std::string("-empty"));

  getRewardBtn->clicked.Add(this, &EndGamePanel::GetRewards);
  noThanksBtn->clicked.Add(this, &EndGamePanel::GetRewards);
  doubleRewardsBtn->clicked.Add(this, &EndGamePanel::ReportDoubling);
  doubleRewardsBtn->watched.Add(this, &EndGamePanel::DoubleRewards);
  increaseCoinBtn->clicked.Add(this, [] {
    Events::TutorialMoreCoins();
    Events::MoreCoins();
  });
  increaseCoinBtn->watched.Add(this, [this] { GetExtra(true); });
  increaseGemsBtn->clicked.Add(this, [] {
    Events::TutorialMoreCrystals();
    Events::MoreCrystals();
  });
  increaseGemsBtn->watched.Add(this, [this] { GetExtra(false); });
  doubledPopup->Closing.Add(this, &EndGamePanel::RewardDoubled);
  continueBtn->clicked.Add(this, &EndGamePanel::Continue);
  mapBtn->clicked.Add(this, &EndGamePanel::Continue);
  shopBtn->clicked.Add(this, [this] { LoadScene(Scene::Shop); });
  restartBtn->clicked.Add(this, &EndGamePanel::RestartLevel);
  retryBtn->clicked.Add(this, &EndGamePanel::RestartLevel);

  LevelEvents::levelWon.Add(this,
                            [this](const LevelResult& brought) { ShowLevelCompletedPanel(true, brought); });
  LevelEvents::levelLost.Add(this, &EndGamePanel::Defeated);
  if (LevelUI* display = LevelUI::Instance())
    display->menuSwitched.Add(this, [this](bool shown) { GiveWay(!shown); });
}

void EndGamePanel::HoldNewsBack() {
  const MoneyUIManager* bar = MoneyUIManager::Instance();
  if (!bar) return;
  goldNews = bar->gold->waits.Take();
  gemsNews = bar->gems->waits.Take();
}

void EndGamePanel::PayMore(int gold, int gems) {
  finalGoldValue += gold;
  finalGemsValue += gems;
  HoldNewsBack();
  PlayerProgress::Instance()->Give({.gold = gold, .gems = gems});
}

void EndGamePanel::TellOfMoney(bool isGold, bool isGems) {
  goldNews.Release();
  gemsNews.Release();
  MoneyUIManager::AnimateCoins(isGold, isGems);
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

void EndGamePanel::ShowLevelCompletedPanel(bool win, const LevelResult& brought) {
  if (Played::Now().IsTrial() || std::exchange(wasShown, true)) return;
  hasWon = win;
  result = brought;
  finalGoldValue = result.gold;
  finalGemsValue = result.gems;
  HoldNewsBack();
  if (win) SoundManager::PlayWinSound();

  winBanner->SetActive(win);
  loseBanner->SetActive(!win);
  victor->SetActive(!win);
  uiPlayer->Object().SetActive(win);
  uiPlayerGlow->SetActive(win);
  confetti->SetActive(win);
  TryShowMrecAd();
  for (int i = 0; i < static_cast<int>(chips.size()); ++i) chips[i]->SetActive(i >= result.starsBefore);
  LevelUI::HideLevelUI();
  MoneyUIManager::ShowButtons(true, false);
  panel->SetActive(true);
  UIEffects::PanelOpenTransition(plate->Object(), {.oldScale = plate->Object().LocalScale()});
  Start(win ? ShowVictory() : ShowDefeat());
}

// --- First page

Routine EndGamePanel::ShowVictory() {
  const double won = static_cast<double>(result.stars) / starsInLevel;  // it ends where the last star lights
  counting.push_back(Tween::Value(this, 0, won, barTime, [this](double value) {
                       progressBar->SetValue(value);
                       while (starsShown < std::floor(value * starsInLevel + 0.01)) ShowStar(starsShown++);
                     }).With(Ease::Linear));
  Count(goldRewardAmount, 0, finalGoldValue, goldTime);
  goldNews.Release();
  if (finalGemsValue == 0) gemsNews.Release();  // else with the last star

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

void EndGamePanel::ShowStar(int star) {
  stars[star]->sprite = Sprites::Find(Ladder::Of(Played::Now()).star);
  Swell(stars[star]->Object(), 1.5, 0.2);
  Assets::Instantiate("StarBurst"_template, {.position = stars[star]->Object().Position(),
                                             .parent = starsParent->Object().Parent()});
  if (result.starsBefore <= star) Swell(*chips[star], 1.3, 0.3);
  SoundManager::PlayOnce("Level_Stars"_sound);
  if (star == 0) uiPlayer->SetPlayerVictory();
  if (star != 2 || finalGemsValue == 0) return;
  gemsParent->SetActive(true);
  const int gems = result.gems - result.gemsOfPet;
  Count(gemsRewardAmount, 0, gems, gemsTime);
  gemsNews.Release();
  if (result.gemsOfPet > 0) Start(ShowChickenBonus());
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
  if (doubleRewardsBtn->Object().ActiveSelf()) Events::TutorialNoThanks();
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
  if (isFirstPanel) {
    Events::TutorialDoubleReward1();
    Events::DoubleReward1();
  } else {
    Events::DoubleReward2();
    Events::TutorialDoubleReward2();
  }
}

void EndGamePanel::DoubleRewards() {
  if (!doubleRewardsBtn->Object().ActiveSelf()) return;
  doubleRewardsBtn->Object().SetActive(false);
  PayMore(finalGoldValue, finalGemsValue);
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
  isGold ? PayMore(amount, 0) : PayMore(0, amount);
  ShowDoubling();
  rewardIncreasedPopup->Closing.Clear();
  rewardIncreasedPopup->Closing.Add(this, [this, isGold, amount, before] {
    Count(isGold ? goldRewardAmount : gemsRewardAmount, before, before + amount, 0.8);
    TellOfMoney(isGold, !isGold);
  });
  rewardIncreasedPopup->OpenPopup(isGold, amount, true);
}

// --- Defeat

void EndGamePanel::Defeated(Defeat why, const LevelResult& consolation) {
  if (!Get<ReviveOffer>()->IsOpen()) SoundManager::PlayLoseSound();  // the offer has played it already
  noShotsLeft->SetActive(why == Defeat::NoShots);
  ShowLevelCompletedPanel(false, consolation);
}

Routine EndGamePanel::ShowDefeat() {
  Count(goldRewardAmount, 0, finalGoldValue, 1);
  co_await Seconds(1.5);
  TellOfMoney(true, false);
  Start(AnimateButtons());
}

}  // namespace quill
