#include "game/screens/menu/main_menu_controller.h"

#include "engine/object/fields.h"
#include "engine/time/delays.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"
#include "game/play/player/player_dynamic_holder.h"
#include "game/play/player/player_moves.h"
#include "game/profile/progress/last_map.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/menu/game_modes_window.h"
#include "game/ui/panels/ui_effects.h"
#include "game/ui/scenes/fade_manager.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(MainMenuController);

namespace {

constexpr double betweenButtons = 0.2;
constexpr double aboveTheShop = 108;
constexpr double handDelay = 0.6;
constexpr double jumpTime = 1.25;

}  // namespace

void MainMenuController::Describe(Type<MainMenuController>& type) {
  type.InheritFrom<SceneMenu>();
  using Menu = MainMenuController;
  type.AddChildReferences<&Menu::battleBtn, &Menu::shopBtn, &Menu::gameModesBtn, &Menu::shopExclamationMark,
                          &Menu::gameModesExclamationMark, &Menu::hand>();
}

void MainMenuController::OnStart() {
  FadeManager::FadeOutDelayed(*this, FadeManager::usualTime);
  PlayerProgress* progress = PlayerProgress::Instance();
  if (!progress) return;  // build/look renders the scene without player data
  if (PlayerController* player = PlayerDynamicHolder::Player())
    player->loadout->SetWeapons({progress->EquippedWeapon(1)});
  battleBtn->clicked.Add(this, &MainMenuController::Battle);
  shopBtn->clicked.Add(this, [this] { LoadScene(Scene::Shop); });
  gameModesBtn->clicked.Add(this, [] { GameModesWindow::Instance()->OpenPopup(); });
  gameModesExclamationMark->SetActive(GameModesWindow::IsTowerNew());
  const auto showNews = [this, progress] {
    shopExclamationMark->SetActive(!progress->NewShopItems().empty());
  };
  progress->itemsChanged.Add(this, showNews);
  showNews();
  Start(&MainMenuController::ShowButtons);
}

Routine MainMenuController::ShowButtons() {
  const PlayerProgress& progress = *PlayerProgress::Instance();
  battleBtn->Object().SetActive(false);
  co_await Seconds(betweenButtons);
  if (progress.IsShopUnlocked()) {
    battleBtn->Get<UiFrame>()->SetPosition(battleBtn->Get<UiFrame>()->Position() + Vec2{0, aboveTheShop});
    UIEffects::PanelOpenTransition(shopBtn->Object());
    UIEffects::PanelOpenTransition(gameModesBtn->Object());
    co_await Seconds(betweenButtons);
  }
  UIEffects::PanelOpenTransition(battleBtn->Object());
  if (LevelSeries::islands.HighestWon() > 0) co_return;
  co_await Seconds(handDelay);
  UIEffects::PanelOpenTransition(*hand);
}

// The player can't aim while a popup is open.
void MainMenuController::OnMenuSwitched(bool shown) {
  if (PlayerController* player = PlayerDynamicHolder::Player())
    shown ? player->AllowShooting() : player->SuspendCombat();
}

// A new player goes straight into the first level.
void MainMenuController::Battle() {
  SoundManager::PlayOnce("Battle_Btn"_sound);
  LastMap::kind = static_cast<int>(PlayedLevel::Kind::Island);
  if (LevelSeries::islands.HighestWon() > 0) return LoadScene(Scene::LevelMap);
  LevelSeries::islands.SetLastVisited(1);
  LeaveMenu([] { ScenesLoader::Play(PlayedLevel::TutorialLevel(), true); });
}

void MainMenuController::LoadScene(Scene scene) {
  ScenesLoader::Preload(scene);
  LeaveMenu([scene] { ScenesLoader::LoadScene(scene, true); });
}

void MainMenuController::LeaveMenu(std::function<void()> loadScene) {
  StartLeavingScene();
  PlayerDynamicHolder::Player()->moves->JumpFromMainMenu();
  Delays::Invoke(*this, jumpTime, std::move(loadScene));
}

}  // namespace quill
