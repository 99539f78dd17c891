#include "game/play/results/end_game_panel.h"

#include "engine/assets/assets.h"
#include "engine/object/fields.h"
#include "engine/time/clock.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "game/play/display/level_ui.h"
#include "game/play/level/level_progression.h"
#include "game/play/results/endgame_ui_player.h"
#include "game/play/results/revive_offer.h"
#include "game/play/results/stars_page.h"
#include "game/play/results/won_money.h"
#include "game/profile/progress/played_level.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(EndGamePanel);

namespace {
constexpr double fadeTime = 0.2;
}

void EndGamePanel::Describe(Type<EndGamePanel>& type) {
  using Panel = EndGamePanel;
  type.AddChildReferences<&Panel::panel, &Panel::buttons, &Panel::column, &Panel::plate, &Panel::stand,
                          &Panel::winBanner, &Panel::loseBanner, &Panel::ways, &Panel::continueBtn,
                          &Panel::restartBtn, &Panel::retryBtn, &Panel::mapBtn, &Panel::shopBtn, &Panel::hand,
                          &Panel::uiPlayer, &Panel::uiPlayerGlow, &Panel::confetti, &Panel::victor,
                          &Panel::noShotsLeft>();
}

void EndGamePanel::OnStart() {
  firstPage = Get<StarsPage>();
  money = Get<WonMoney>();
  LevelProgression::OnceInitialized(*this, &EndGamePanel::Init);
}

void EndGamePanel::Init() {
  // In a trial, `TrialLevelEndPanel` is shown instead of this panel.
  if (PlayedLevel::Current().IsTrial())
    Assets::Instantiate("TrialLevelEndPanel"_template, {.parent = Object().Parent()});
  firstPage->closed.Add(this, [this] { Start(AnimateButtons()); });
  continueBtn->clicked.Add(this, &EndGamePanel::Continue);
  mapBtn->clicked.Add(this, &EndGamePanel::Continue);
  shopBtn->clicked.Add(this, [this] { LoadScene(Scene::Shop); });
  restartBtn->clicked.Add(this, &EndGamePanel::RestartLevel);
  retryBtn->clicked.Add(this, &EndGamePanel::RestartLevel);

  LevelEvents::stageCleared.Add(this, [this] {
    if (LevelProgression::Instance()->levelEnded) Sprites::Preload(*panel);
  });
  LevelEvents::levelWon.Add(
      this, [this](const LevelResult& brought) { Start(ShowLevelCompletedPanel(true, brought)); });
  LevelEvents::levelLost.Add(this, &EndGamePanel::Defeated);
  if (LevelUI* display = LevelUI::Instance())
    display->displayToggled.Add(this, [this](bool shown) { OnMenuToggled(!shown); });
}

// --- The result

Routine EndGamePanel::ShowLevelCompletedPanel(bool win, LevelResult brought) {
  if (PlayedLevel::Current().IsTrial() || std::exchange(wasShown, true)) co_return;
  hasWon = win;
  money->SetResult(brought);
  LevelUI::HideLevelUI();
  co_await NextFrame();  // this frame has been slow, because the rewards were paid and saved
  if (win) SoundManager::PlayWinSound();

  winBanner->SetActive(win);
  loseBanner->SetActive(!win);
  victor->SetActive(!win);
  uiPlayer->Object().SetActive(win);
  uiPlayerGlow->SetActive(win);
  confetti->SetActive(win);
  TryShowMrecAd();
  MoneyUIManager::ShowButtons(true, false);
  panel->SetActive(true);
  CanvasGroup& all = *panel->Get<CanvasGroup>();
  all.SetAlpha(0);
  Tween::Fade(all, 1, fadeTime);
  for (const Ref<UiFrame>& each : {plate, stand})
    if (SceneObject& part = each->Object(); part.ActiveSelf())
      UIEffects::PanelOpenTransition(part, {.oldScale = part.LocalScale()});
  firstPage->Show(brought, win);
  if (!win) Start(ShowDefeat());
}

// --- Defeat

void EndGamePanel::Defeated(Defeat why, const LevelResult& consolation) {
  if (!Get<ReviveOffer>()->IsOpen()) SoundManager::PlayLoseSound();  // the revive offer has already played it
  noShotsLeft->SetActive(why == Defeat::NoShots);
  Start(ShowLevelCompletedPanel(false, consolation));
}

Routine EndGamePanel::ShowDefeat() {
  constexpr double longest = 5;
  co_await money->CountUpConsolation();
  // A player who keeps tapping to decline the revive must not press the shop button.
  co_await firstPage->WaitUntilTappingStops(Time::Now() + longest);
  Start(AnimateButtons());
}

}  // namespace quill
