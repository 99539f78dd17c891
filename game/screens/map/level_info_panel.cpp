#include "game/screens/map/level_info_panel.h"

#include "engine/tween/tween.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "game/profile/progress/level_series.h"
#include "game/screens/map/level_info_player_ui.h"
#include "game/screens/map/level_map_manager.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/money_ui_manager.h"
#include "game/ui/panels/pop_up.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(LevelInfoPanel);

namespace {

constexpr double slideTime = 0.2;
constexpr double rewardScale = 1.5, starScale = 0.88;

// Scales an object up and back again.
void Pop(SceneObject& object, double swollen, double atRest, double delay) {
  Sequence(&object)
      .Wait(delay)
      .Append(Tween::Scale(object, {swollen, swollen}, 0.15))
      .Append(Tween::Scale(object, {atRest, atRest}, 0.15));
}

}  // namespace

void LevelInfoPanel::Describe(Type<LevelInfoPanel>& type) {
  type.AddFields<&LevelInfoPanel::levelTitle, &LevelInfoPanel::window, &LevelInfoPanel::stars,
                 &LevelInfoPanel::starRewards, &LevelInfoPanel::starRewardsAmounts,
                 &LevelInfoPanel::progressBar, &LevelInfoPanel::playBtn, &LevelInfoPanel::closeBtn,
                 &LevelInfoPanel::greyOverlay, &LevelInfoPanel::panel, &LevelInfoPanel::handOnPlayBtn>();
}

Vec2 LevelInfoPanel::PositionAboveScreen() const { return panelPsn + Vec2{0, Get<UiFrame>()->Size().y}; }

void LevelInfoPanel::OnCreate() {
  panelPsn = panel->LocalPosition();
  semitransp = greyOverlay->color.a;
  closeBtn->clicked.Add(this, &LevelInfoPanel::ClosePanel);
  playBtn->clicked.Add(this, &LevelInfoPanel::StartLevel);
}

void LevelInfoPanel::SetupCollectibles(const std::vector<Ref<Image>>& images, int earned) {
  for (int i = 0; i < static_cast<int>(images.size()); ++i)
    images[i]->overrideSprite = i < earned ? nullptr : Sprites::Find(images[i]->sprite->name + "-empty");
}

void LevelInfoPanel::SetupPanel() {
  const LevelSeries& series = LevelSeries::Of(shown);
  const LevelReward& reward = series.RewardOf(shown.number);
  const std::array amounts{reward.Star_1_reward, reward.Star_2_reward, reward.Star_3_reward};
  const int earned = series.Stars(shown.number);
  for (int i = 0; i < starsInLevel; ++i) {
    starRewardsAmounts[i]->SetText("+" + std::to_string(amounts[i]));
    starRewards[i]->SetActive(i >= earned);  // each star pays only once
  }

  Localizations::GetTranslation("000LEVEL", "Level {0}", levelTitle.Get(), true, false,
                                std::to_string(shown.number));
  window->sprite = Sprites::Find("screens/level-info/window-" +
                                 (shown.IsTower() ? "tower" : std::to_string(shown.Season())));
  for (const Ref<Image>& each : stars) each->sprite = Sprites::Find(series.star);
  SetupCollectibles(stars, earned);
  progressBar->SetValue(static_cast<double>(earned) / starsInLevel);
  handOnPlayBtn->SetActive(shown.IsIsland() && shown.number == 2 && series.HighestWon() == 1);
}

void LevelInfoPanel::ShowLevelInfo(const PlayedLevel& level) {
  if (isPanelOpen) return;
  isPanelOpen = true;
  shown = level;
  SetupPanel();
  ScenesLoader::Preload(Scene::Level);
  Start(&LevelInfoPanel::Open);
}

Routine LevelInfoPanel::Open() {
  co_await Seconds(0.3);
  // Another screen may have opened over the map in the meantime.
  if (!PopUp::IsNothingOpen()) {
    isPanelOpen = false;
    co_return;
  }
  SoundManager::PlayOnce("LevelPanelOpen"_sound);
  menu = LevelMapManager::Instance()->HideMenu();
  MoneyUIManager::ShowButtons(false, false);
  SlideIn();
}

void LevelInfoPanel::SlideIn() {
  // As this panel slides in, a tap meant for another level must not press its start button.
  inputBlock = UIManager::BlockInput();
  greyOverlay->SetAlpha(0);
  greyOverlay->Object().SetActive(true);
  Tween::Fade(*greyOverlay, semitransp, slideTime);

  closeBtn->SetInteractable(false);
  closeBtn->Object().SetActive(false);
  for (const Ref<Image>& each : stars) each->Object().SetLocalScale({starScale, starScale});
  panel->SetLocalPosition(PositionAboveScreen());
  panel->SetActive(true);
  Tween::MoveLocal(*panel, panelPsn, slideTime).Then([this] { ShowRewards(); });
}

void LevelInfoPanel::ShowRewards() {
  inputBlock.Release();
  UIEffects::PanelOpenTransition(closeBtn->Object(), {.speed = 2, .delay = 0.5});
  closeBtn->SetInteractable(true);
  for (int i = 0; i < 3; ++i) {
    Pop(stars[i]->Object(), 1.3 * starScale, starScale, 0.1 * i);
    Pop(*starRewards[i], 2.2, rewardScale, 0.1 * i);
  }
}

void LevelInfoPanel::ClosePanel() {
  SoundManager::PlayOnce("LevelPanelOpen"_sound);
  isPanelOpen = false;
  menu.Release();
  MoneyUIManager::ShowButtons(true, false);
  Tween::Fade(*greyOverlay, 0, slideTime);
  Tween::MoveLocal(*panel, PositionAboveScreen(), slideTime).Then([this] {
    if (isPanelOpen) return;
    greyOverlay->Object().SetActive(false);
    panel->SetActive(false);
  });
}

void LevelInfoPanel::StartLevel() {
  SoundManager::PlayOnce("PlayButton"_sound);
  LevelSeries::Of(shown).walksOnAfterWin = false;
  ScenesLoader::Play(shown, true);
}

}  // namespace quill
