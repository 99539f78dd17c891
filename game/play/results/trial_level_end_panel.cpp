#include "game/play/results/trial_level_end_panel.h"

#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/frame.h"
#include "game/play/display/level_ui.h"
#include "game/play/level/level_events.h"
#include "game/play/results/endgame_ui_player.h"
#include "game/play/results/trial_pack.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/store/products.h"
#include "game/ui/panels/pop_up.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(TrialLevelEndPanel);

namespace {

// Seconds until the shopkeeper speaks, and then until the close button appears.
constexpr double speechDelay = 1, closeDelay = 2;
constexpr double fadeTime = 0.2;

bool IsOwned() { return PlayerProgress::Owns(PlayedLevel::Current().tried); }

}  // namespace

void TrialLevelEndPanel::Describe(Type<TrialLevelEndPanel>& type) {
  using Panel = TrialLevelEndPanel;
  type.AddFields<&Panel::packs, &Panel::lastPacks>();
  type.AddChildReferences<&Panel::Dimming, &Panel::panel, &Panel::winPlace, &Panel::winBanner,
                          &Panel::loseBanner, &Panel::areYouSureBanner, &Panel::noThanksBtn, &Panel::closeBtn,
                          &Panel::lastCloseBtn, &Panel::stand, &Panel::uiPlayer, &Panel::uiPlayerGlow,
                          &Panel::shopKeeper, &Panel::speechBox, &Panel::received>();
}

void TrialLevelEndPanel::OnStart() {
  if (!PlayerProgress::Instance()) return;  // a tool is taking a picture of the panel
  const std::vector<PurchaseType> offers = PacksWith(PlayedLevel::Current().tried);
  for (std::size_t i = 0; i < packs.size(); ++i)
    for (const Ref<TrialPack>& each : {packs[i], lastPacks[i]}) {
      each->Object().SetActive(i < offers.size());
      if (i < offers.size()) each->Setup(*FindProduct(offers[i]), static_cast<int>(i) + 1);
    }
  noThanksBtn->clicked.Add(this, &TrialLevelEndPanel::DeclineOffer);
  for (const Ref<Button>& each : {closeBtn, lastCloseBtn}) each->clicked.Add(this, &ReturnToShop);
  received->Closing.Add(this, [] {
    if (IsOwned()) ReturnToShop();
  });
  LevelEvents::levelWon.Add(this, [this](const LevelResult&) { ShowTrialCompletedPanel(true); });
  LevelEvents::levelLost.Add(this, [this](Defeat, const LevelResult&) { ShowTrialCompletedPanel(false); });
}

void TrialLevelEndPanel::ShowTrialCompletedPanel(bool win) {
  if (std::exchange(wasShown, true)) return;
  hasWon = win;
  if (win) SoundManager::PlayWinSound();
  if (IsOwned()) return ReturnToShop();
  winBanner->SetActive(win);
  loseBanner->SetActive(!win);
  LevelUI::HideLevelUI();
  Dimming->Object().SetActive(true);
  Dimming->SetAlpha(0);
  Tween::Fade(*Dimming, 1, fadeTime);
  if (win) UIEffects::CopyRect(*winPlace, *panel);
  UIEffects::PanelOpenTransition(panel->Object());
  ShowPostman(win);
  UIEffects::PanelOpenTransition(*stand);
}

void TrialLevelEndPanel::ShowPostman(bool on) const {
  uiPlayer->Object().SetActive(on);
  uiPlayerGlow->SetActive(on);
}

void TrialLevelEndPanel::DeclineOffer() {
  if (!hasWon) return ReturnToShop();
  noThanksBtn->SetInteractable(false);
  Start(OpenLastChance());
}

Routine TrialLevelEndPanel::OpenLastChance() {
  ShowPostman(false);
  UIEffects::PanelCloseTransition(panel->Object());
  UIEffects::PanelOpenTransition(*areYouSureBanner, {.speed = 2});
  UIEffects::PanelOpenTransition(*shopKeeper, {.speed = 2});
  co_await Seconds(speechDelay);
  UIEffects::PanelOpenTransition(*speechBox, {.speed = 2});
  co_await Seconds(closeDelay);
  UIEffects::PanelOpenTransition(lastCloseBtn->Object(), {.speed = 2});
}

void TrialLevelEndPanel::ReturnToShop() { ScenesLoader::LoadScene(Scene::Shop, true); }

}  // namespace quill
