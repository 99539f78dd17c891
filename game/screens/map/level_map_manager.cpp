#include "game/screens/map/level_map_manager.h"

#include <algorithm>

#include "engine/assets/assets.h"
#include "engine/data/log.h"
#include "engine/input/input.h"
#include "engine/render/screen.h"
#include "engine/time/clock.h"
#include "engine/ui/interface.h"
#include "game/profile/progress/last_map.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/openings.h"
#include "game/profile/progress/player_progress.h"
#include "game/screens/map/follow_path.h"
#include "game/screens/map/level_info_panel.h"
#include "game/screens/map/map_finder.h"
#include "game/screens/map/map_references.h"
#include "game/screens/map/princess_tower_popup.h"
#include "game/screens/map/shop_invitation.h"
#include "game/screens/map/tower_map.h"
#include "game/services/phone/asset_packs_manager.h"
#include "game/services/reports/analytics_events_manager.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/pop_up.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/scenes/fade_manager.h"
#include "game/ui/scenes/scenes_loader.h"
#include "game/ui/sound/sound_manager.h"

namespace quill {

COMPONENT(LevelMapManager);

void LevelMapManager::Describe(Type<LevelMapManager>& type) {
  type.InheritFrom<SceneMenu>();
  type.AddFields<&LevelMapManager::mapPlace, &LevelMapManager::title, &LevelMapManager::backBtn,
                 &LevelMapManager::worldMapBtn, &LevelMapManager::worldMapHand, &LevelMapManager::shopBtn,
                 &LevelMapManager::presents, &LevelMapManager::shopInvitation, &LevelMapManager::leftFinder,
                 &LevelMapManager::rightFinder, &LevelMapManager::topFinder,
                 &LevelMapManager::bottomFinder>();
}

int LevelMapManager::FirstLevel() const { return islandIndex * levelsInSeason + 1; }

PlayedLevel LevelMapManager::LevelAt(int place) const {
  return {.kind = shown, .number = IsTower() ? place : FirstLevel() - 1 + place};
}

LevelState LevelMapManager::StateOf(int place) const {
  const PlayedLevel level = LevelAt(place);
  const int next = LevelSeries::Of(level).HighestWon() + 1;
  if (level.number > next || place > reachableLevelCount) return LevelState::Locked;
  return level.number == next ? LevelState::Current : LevelState::Completed;
}

void LevelMapManager::OnCreate() {
  SceneMenu::OnCreate();
  if (LastMap::IsTower()) shown = PlayedLevel::Kind::Tower;
  islandIndex = LastMap::Island();
  while (reachableLevelCount < levelsInSeason && LevelAt(reachableLevelCount + 1).Exists())
    ++reachableLevelCount;
}

void LevelMapManager::OnStart() {
  // On a new phone the island may still have to be downloaded, which the world map does.
  if (!IsTower() && !AssetPacksManager::IsSeasonInstalled(islandIndex + 1))
    return ScenesLoader::LoadSceneAsync(Scene::WorldMap, true);
  try {
    SetupMap();
  } catch (const std::exception& error) {
    Log::Error("level map: {}", error.what());
    // Removes the loading screen, which would otherwise stay forever.
    FadeManager::FadeOut(FadeManager::usualTime, [] { ScenesLoader::LoadScene(Scene::MainMenu, false); });
    return;
  }
  FadeManager::FadeOutDelayed(*this, FadeManager::usualTime);
  Invoke(&LevelMapManager::RaiseMapReady, 0);  // waits until everything on the map has started
}

void LevelMapManager::RaiseMapReady() { mapReady.Raise(Screen::Aspect()); }

void LevelMapManager::SetupMap() {
  if (!PlayerProgress::Instance()) throw std::runtime_error("no player for it");
  backBtn->clicked.Add(this, &LevelMapManager::GoBack);
  IsTower() ? SetupTowerMap() : SetupIsland();
}

void LevelMapManager::SetupTowerMap() {
  SceneObject* made = Assets::Instantiate(LastMap::MapTemplate(), {.parent = mapPlace.Get()});
  tower = made ? made->Get<TowerMap>() : nullptr;
  if (!tower) throw std::runtime_error("no tower");
  AnalyticsEventsManager::EnterPrincessTower();
  PlayerProgress::PrincessTowerVisited = true;
  Localizations::GetTranslation("MYSTOWER", "Mystery Tower", title.Get());
  worldMapBtn->Object().SetActive(false);
  presents->constraintCount = 1;  // a single column beside the tower
  tower->Setup(*topFinder, *bottomFinder);
}

void LevelMapManager::SetupIsland() {
  SceneObject* made = Assets::Instantiate(LastMap::MapTemplate(), {.parent = mapPlace.Get()});
  map = made ? made->Get<MapReferences>() : nullptr;
  if (!map || map->levelButtons.empty()) throw std::runtime_error("no map");
  const std::string season = std::to_string(islandIndex + 1);
  Localizations::GetTranslation("0SEASON" + season, "Season " + season, title.Get());
  if (SceneObject* caged = map->mapContent->Object().Find("ShopKeeper"))
    caged->SetActive(!PlayerProgress::Instance()->IsShopUnlocked());
  if (SceneObject* frozen = map->mapContent->Object().Find("Mage"))
    frozen->SetActive(!PlayerProgress::Instance()->IsMageRescued());
  worldMapBtn->clicked.Add(this, &LevelMapManager::GoToWorldMap);
  if (PlayerProgress::HintOpenWorldMap) worldMapHand->SetActive(true);
  SetupTowerGateOnIsland();
  SetupLevels();
  map->player->Setup(*map, *leftFinder, *rightFinder);
  map->ScrollTo(map->Plan().levels[map->player->NextStop()].x, 0);
}

// Only one island has the tower.
void LevelMapManager::SetupTowerGateOnIsland() {
  SceneObject* gate = map->mapContent->Object().Find("Tower");
  if (!gate) return;
  gate->SetActive(OpensAfter::TowerSeason() == islandIndex + 1);
  gate->Find("Princess")->SetActive(!PlayerProgress::PrincessSaved);
  gate->Get<Button>()->clicked.Add(this, [] { PrincessTowerPopup::Instance()->OpenBeforeVisit(); });
}

void LevelMapManager::SetupLevels() {
  for (int level = 1; level <= static_cast<int>(map->levelButtons.size()); ++level) {
    const LevelState state = StateOf(level);
    Level& marker = MarkerOf(level);
    marker.Setup(LevelAt(level).number, state);
    MarkerButton& button = *marker.Get<MarkerButton>();
    if (state == LevelState::Locked) {
      button.clicked.Add(&marker, &Level::TellWhyLocked);
      continue;
    }
    button.clicked.Add(this, [this, level] { GoToLevel(level); });
    button.tappedWhileDisabled.Add(this, [this, level] {
      MarkerOf(level).Pop();
      GoToLevelOnArrival(level);
    });
  }
}

Level& LevelMapManager::MarkerOf(int level) const { return *map->levelButtons[level - 1]->Get<Level>(); }

// --- View

void LevelMapManager::GoToPlayer() {
  constexpr double duration = 0.5;
  SoundManager::PlayOnce("Pop_up"_sound);
  if (tower) return tower->ScrollToPostman(duration);
  map->ScrollTo(map->player->MapPosition().x, duration);
}

// --- Buttons

void LevelMapManager::OpenMap(PlayedLevel::Kind which) {
  wasTowerOpenedFromMenu = ScenesLoader::CurrentScene == Scene::MainMenu;
  LastMap::kind = static_cast<int>(which);
  ScenesLoader::LoadScene(Scene::LevelMap, true);
}

void LevelMapManager::GoBack() {
  if (IsTower() && !wasTowerOpenedFromMenu) return OpenMap(PlayedLevel::Kind::Island);
  LoadScene(Scene::MainMenu);
}

void LevelMapManager::GoToLevel(int level) {
  if (tower) return tower->GoToLevel(level);
  if (LevelInfoPanel::Instance()->IsPanelOpen()) return;
  SoundManager::PlayOnce("LevelBanner"_sound);
  UIManager::DisableUI();
  MarkerOf(level).Pop();
  map->player->MoveTo(level, true, false);
}

// Called for taps before the postman has arrived, while the level buttons are still disabled.
void LevelMapManager::GoToLevelOnArrival(int level) {
  tapped = level;
  lastTapTime = Time::ClampedRealNow();
}

// Forgets the remembered level when the player touches anything else or presses back.
void LevelMapManager::OnFrame() {
  if (!tapped) return;
  const SceneObject& marker = tower ? tower->DoorOf(tapped) : MarkerOf(tapped).Object();
  const auto isElsewhere = [&marker](const Touch& each) {
    const SceneObject* under = Interface::ElementAt(each.position);
    return each.phase == TouchPhase::Began && !(under && under->IsSelfOrDescendantOf(marker));
  };
  if (Input::BackDown() || std::ranges::any_of(Input::Touches(), isElsewhere)) tapped = 0;
}

void LevelMapManager::LevelBtnsSetInteractable(bool enable) {
  if (tower) return tower->SetInteractable(enable);
  for (const Ref<Button>& each : map->levelButtons) each->SetInteractable(enable);
}

void LevelMapManager::OnPostmanArrived() {
  // Seconds after which a remembered tap expires. The postman may take longer if he opens a chest on the way.
  constexpr double patience = 3;
  ButtonsSetActive(true);
  const bool isWaiting = tapped && Time::ClampedRealNow() < lastTapTime + patience;
  if (!shopInvitation->TryStart(*shopBtn) && isWaiting && PopUp::IsNothingOpen()) GoToLevel(tapped);
}

void LevelMapManager::ButtonsSetActive(bool active) {
  SetControlsEnabled(active);
  LevelBtnsSetInteractable(active);
}

}  // namespace quill
