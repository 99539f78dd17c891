#include "game/play/results/stars_page.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/ui/image.h"
#include "game/play/level/level_progression.h"
#include "game/play/results/endgame_ui_player.h"
#include "game/play/results/won_money.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(StarsPage);

namespace {

constexpr double barTime = 2;
// Seconds until the button "Double" appears, and then until the button "No thanks" appears.
constexpr double buttonsDelay = 1.5;
constexpr double starsRise = 170, rewardRise = 270, riseTime = 0.3;

// Scales an object up and back.
void Swell(SceneObject& object, double scale, double seconds) {
  Tween::Scale(object, object.LocalScale() * scale, seconds).BackAndForth(2);
}

void Rise(SceneObject& object, double height) {
  Tween::MoveLocalY(object, object.LocalPosition().y + height, riseTime);
}

}  // namespace

void StarsPage::Describe(Type<StarsPage>& type) {
  using Page = StarsPage;
  type.AddChildReferences<&Page::winBanner, &Page::stars, &Page::progressBar, &Page::chips,
                          &Page::yourRewardsText, &Page::rewardBox, &Page::noThanksBtn, &Page::getRewardBtn,
                          &Page::uiPlayer>();
  type.AddChildReference<&Page::starsParent>("Stars");
}

void StarsPage::OnStart() {
  money = Get<WonMoney>();
  LevelProgression::OnceInitialized(*this, &StarsPage::Init);
}

void StarsPage::Init() {
  const LevelSeries& series = LevelSeries::Of(PlayedLevel::Current());
  const LevelReward& reward = series.RewardOf(PlayedLevel::Current().number);
  const std::array forStars{reward.Star_1_reward, reward.Star_2_reward, reward.Star_3_reward};
  for (std::size_t i = 0; i < forStars.size(); ++i)
    chips[i]->GetInChildren<Label>(true)->SetText("+" + std::to_string(forStars[i]));
  for (const Ref<Image>& star : stars) star->sprite = Sprites::Find(series.star + std::string("-empty"));

  getRewardBtn->clicked.Add(this, &StarsPage::Close);
  noThanksBtn->clicked.Add(this, &StarsPage::Close);
  money->doubled.Add(this, [this] {
    if (!noThanksBtn->Object().ActiveSelf()) return;
    noThanksBtn->Object().SetActive(false);
    getRewardBtn->Object().SetActive(true);
  });
}

void StarsPage::Show(const LevelResult& brought, bool hasWon) {
  result = brought;
  for (int i = 0; i < static_cast<int>(chips.size()); ++i) chips[i]->SetActive(i >= result.starsBefore);
  if (hasWon) Start(ShowVictory());
}

Routine StarsPage::ShowVictory() {
  const double won = static_cast<double>(result.stars) / starsInLevel;  // the bar ends at the last star won
  starAnimation = Tween::Value(this, 0, won, barTime, [this](double value) {
                    progressBar->SetValue(value);
                    while (starsShown < std::floor(value * starsInLevel + 0.01)) ShowStar(starsShown++);
                  }).With(Ease::Linear);
  money->CountUpGold();

  // Without this limit, constant tapping would delay the buttons.
  const double latest = Time::Now() + 2 * buttonsDelay;
  co_await WaitBeforeNextButton(latest);
  money->OfferDoubling();
  co_await WaitBeforeNextButton(latest);
  if (isClosed) co_return;
  if (money->IsDoublingOffered())
    UIEffects::PanelOpenTransition(noThanksBtn->Object());
  else
    Close();
}

Routine StarsPage::WaitBeforeNextButton(double latest) {
  for (double left = buttonsDelay; left > 0 && !skipsAnimations; left -= Time::Delta()) co_await NextFrame();
  co_await WaitUntilTappingStops(latest);
}

// Keeps new buttons from appearing under a finger that taps repeatedly to skip the animations.
Routine StarsPage::WaitUntilTappingStops(double latest) {
  co_await Until([this, latest] { return Time::Now() >= std::min(tappingEndsAt, latest); });
}

void StarsPage::SkipAnimations() {
  constexpr double pause = 0.5;
  skipsAnimations = true;
  tappingEndsAt = Time::Now() + pause;
  if (starAnimation.Playing()) starAnimation.Complete();
}

void StarsPage::ShowStar(int star) {
  stars[star]->sprite = Sprites::Find(LevelSeries::Of(PlayedLevel::Current()).star);
  Swell(stars[star]->Object(), 1.5, 0.2);
  Assets::Instantiate("StarBurst"_template,
                      {.position = stars[star]->Object().Position(), .parent = starsParent->Parent()});
  if (result.starsBefore <= star) Swell(*chips[star], 1.3, 0.3);
  SoundManager::PlayOnce("Level_Stars"_sound);
  if (star == 0) uiPlayer->SetPlayerVictory();
  if (star == starsInLevel - 1) money->CountUpGems();
}

void StarsPage::Close() {
  if (std::exchange(isClosed, true)) return;
  if (money->IsDoublingOffered()) AnalyticsEventsManager::TutorialNoThanks();
  money->OfferMore();
  noThanksBtn->Object().SetActive(false);
  getRewardBtn->Object().SetActive(false);
  UIEffects::PanelCloseTransition(*winBanner);
  UIEffects::PanelCloseTransition(progressBar->Object());
  for (const Ref<SceneObject>& chip : chips)
    if (chip->ActiveSelf()) UIEffects::PanelCloseTransition(*chip);
  Rise(*starsParent, starsRise);
  Rise(*yourRewardsText, rewardRise);
  Rise(*rewardBox, rewardRise);
  closed.Raise();
}

}  // namespace quill
