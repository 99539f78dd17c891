// The buttons of `EndGamePanel`, and the space that it leaves for an ad.
#include <algorithm>

#include "engine/input/input.h"
#include "engine/render/screen.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "game/play/results/end_game_panel.h"
#include "game/play/results/endgame_ui_player.h"
#include "game/play/results/stars_page.h"
#include "game/play/results/won_money.h"
#include "game/profile/catalogue/remote_data.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/profile/progress/purchaise_iap.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/scenes/scenes_loader.h"

namespace quill {

namespace {

constexpr double buttonDelay = 0.2;
constexpr double glowTurns = 8;  // degrees per second
constexpr double margin = 32;
constexpr double narrowest = 200;  // space in which the figure still fits

bool ShouldShowMrecAd() {
  const auto& config = RemoteData::MrecAdConfig;
  const auto& provider = AdsManager::GetProviders().mrec;
  if (!PurchaiseIAP::IsAdsEnabled() || !provider || !provider->CanShowAd() || !config || !config->IsEnabled)
    return false;
  const auto& levels = config->ShowOnLevelsOnly;
  return levels.empty() || std::ranges::find(levels, PlayedLevel::Current().number) != levels.end();
}

// Measured from the screen's left edge.
double RightEdgeOfMoneyCounters() {
  const MoneyUIManager* bar = MoneyUIManager::Instance();
  if (!bar) return 0;
  const UiFrame* counter = bar->gold->Get<UiFrame>();
  return bar->Get<UiFrame>()->LowerLeftOffset().x + counter->Position().x + counter->Size().x / 2;
}

}  // namespace

void EndGamePanel::OnFrame() {
  // A tap skips the counting animations.
  if (wasShown && Input::PointerDown()) {
    firstPage->SkipAnimations();
    money->SkipAnimations();
  }
  uiPlayerGlow->SetLocalAngle(uiPlayerGlow->LocalAngle() + glowTurns * Time::Delta());
}

// Moves the panel next to the ad, and shrinks it if it would cover the money counters. The figure shrinks as
// well, or is hidden if there is no space for it.
void EndGamePanel::TryShowMrecAd() {
  if (!ShouldShowMrecAd()) return;
  column->SetAnchors({{0, 0}, {1 - AdsManager::MrecRect().Size().x / Screen::Size().x, 1}});
  column->SetOffsets({}, {});
  const double width = column->Size().x;
  const double panelScale =
      std::min(1.0, (width - RightEdgeOfMoneyCounters() - 2 * margin) / plate->Size().x);
  const double panelWidth = panelScale * plate->Size().x;
  const double space = width - panelWidth - 2 * margin;
  plate->Object().SetLocalScale({panelScale, panelScale});
  plate->SetPosition({(width - panelWidth) / 2 - margin, plate->Position().y});
  stand->Object().SetActive(space > narrowest);
  stand->SetPosition({(space - width) / 2 + margin, stand->Position().y});
  const double scale = std::min(1.0, space / stand->Size().x);
  stand->Object().SetLocalScale({scale, scale});
  shownAd = AdsManager::MrecAdActivator().Acquire();
}

// Hides the postman while a menu is open, because he isn't part of the interface that fades out then.
void EndGamePanel::OnMenuToggled(bool isMenuOpen) {
  SceneObject& figure = uiPlayer->Object();
  if (isMenuOpen && figure.ActiveInHierarchy()) {
    figure.SetActive(false);
    wasPlayerHidden = true;
  } else if (!isMenuOpen && std::exchange(wasPlayerHidden, false)) {
    figure.SetActive(true);
  }
}

// --- Buttons

// Shows the buttons one after the other. There is no shop button until the shopkeeper has been rescued, so
// the others move to the middle.
Routine EndGamePanel::AnimateButtons() {
  constexpr double halfAButton = 150;
  const Ref<Button> aside = hasWon ? restartBtn : mapBtn;
  const Ref<Button> ahead = hasWon ? continueBtn : retryBtn;
  if (!PlayerProgress::IsShopUnlocked()) {
    ways->SetLocalPosition(ways->LocalPosition() - Vec2{halfAButton, 0});
  } else {
    co_await Seconds(buttonDelay);
    shopBtn->Object().SetLocalPosition(
        {shopBtn->Object().LocalPosition().x, ahead->Object().LocalPosition().y});
    UIEffects::PanelOpenTransition(shopBtn->Object());
    MoneyUIManager::ShowPlusButtons();
  }
  co_await Seconds(buttonDelay);
  UIEffects::PanelOpenTransition(aside->Object());
  co_await Seconds(buttonDelay);
  UIEffects::PanelOpenTransition(ahead->Object());
  if (hasWon && LevelSeries::islands.HighestWon() == 1) hand->SetActive(true);
}

// --- Leaving

void EndGamePanel::LoadScene(Scene scene) {
  buttons->interactable = false;
  ScenesLoader::LoadScene(scene, true);
}

void EndGamePanel::Continue() {
  if (hasWon) AnalyticsEventsManager::TutorialContinue();
  LoadScene(Scene::LevelMap);
}

void EndGamePanel::RestartLevel() {
  AnalyticsEventsManager::TutorialRestart();
  LoadScene(ScenesLoader::CurrentScene);
}

}  // namespace quill
