#include "game/screens/map/world_map_manager.h"

#include "engine/data/random.h"
#include "engine/object/fields.h"
#include "engine/tween/tween.h"
#include "engine/widgets/swipe_manager.h"
#include "game/base/open_scene.h"
#include "game/profile/progress/last_map.h"
#include "game/profile/progress/level_series.h"
#include "game/profile/progress/played_level.h"
#include "game/profile/progress/player_progress.h"
#include "game/services/phone/asset_packs_manager.h"
#include "game/ui/panels/localizations.h"
#include "game/ui/panels/ui_manager.h"
#include "game/ui/scenes/fade_manager.h"

namespace quill {

COMPONENT(WorldMapIsland);
COMPONENT(WorldMapManager);

namespace {

constexpr int AvailableIslandsCount = 6;
constexpr int secondPageOpens = 200;  // completed levels
constexpr Storage::Number shownPage{"world-map-state"};
constexpr Storage::Flag isSecondPageShown{"world-map-change-tutor"};
constexpr double swayTime = 5;

// Moves an element by `distance` and back, forever.
void Sway(UiFrame& frame, double distance, double seconds, double delay, Ease ease = Ease::InOutSine) {
  SceneObject& object = frame.Object();
  Tween::MoveLocalY(object, object.LocalPosition().y + distance, seconds)
      .With(ease)
      .After(delay)
      .BackAndForth()
      .TiedTo(object);
}

bool IsLastIslandHere() { return AssetPacksManager::IsSeasonInstalled(LastMap::Island() + 1); }

}  // namespace

// --- WorldMapIsland

void WorldMapIsland::Describe(Type<WorldMapIsland>& type) {
  type.AddFields<&WorldMapIsland::_button, &WorldMapIsland::_clouds, &WorldMapIsland::_clouds2,
                 &WorldMapIsland::_seasonSign, &WorldMapIsland::seasonText, &WorldMapIsland::lockedSign,
                 &WorldMapIsland::comingSoonSign, &WorldMapIsland::newMark>();
}

void WorldMapIsland::Initialize(int index, std::function<void(int)> openMap, int availableIslandsCount) {
  _index = index;
  const std::string season = std::to_string(index + 1);
  Localizations::GetTranslation("00SEASON", "Season<br>{0}", seasonText.Get(), true, true, season);
  _button->clicked.Add(this, [this, openMap = std::move(openMap)] {
    openMap(_index);
    Clicked();
  });
  IsInDev = index >= availableIslandsCount;
  IsUnlocked = !IsInDev && LevelSeries::islands.HighestWon() >= levelsInSeason * index;

  for (const auto& clouds : {_clouds, _clouds2})
    for (const Ref<UiFrame>& each : clouds) each->Object().SetActive(!IsUnlocked);
  _seasonSign->Object().SetActive(IsUnlocked);
  lockedSign->SetActive(!IsUnlocked && !IsInDev);
  comingSoonSign->SetActive(IsInDev);
  if (newMark) newMark->SetActive(IsUnlocked && !PlayerProgress::GetHintSeason(index + 1));
}

void WorldMapIsland::Clicked() {
  if (newMark && newMark->ActiveSelf()) PlayerProgress::SetHintSeason(_index + 1, true);
}

void WorldMapIsland::Animate() {
  for (const Ref<UiFrame>& each : _clouds) Sway(*each, 20, swayTime, 0);
  for (const Ref<UiFrame>& each : _clouds2) Sway(*each, -13, swayTime, 1.5);
  Sway(*_seasonSign, -12, 1.2, Random::cosmetic.Range(0.0, 0.5), Ease::Linear);
}

// --- WorldMapManager

void WorldMapManager::Describe(Type<WorldMapManager>& type) {
  type.InheritFrom<SceneMenu>();
  type.AddFields<&WorldMapManager::islands, &WorldMapManager::_worldMapStates, &WorldMapManager::_islands,
                 &WorldMapManager::backBtn, &WorldMapManager::_switchWorldMapButton,
                 &WorldMapManager::lockedIslandPopup, &WorldMapManager::underConstructionPopup>();
}

void WorldMapManager::OnStart() {
  if (!PlayerProgress::Instance()) return;  // build/look renders the scene without player data
  Sway(*islands, -20, swayTime, 0);
  for (std::size_t i = 0; i < _islands.size(); ++i) {
    _islands[i]->Initialize(
        static_cast<int>(i), [this](int map) { OpenMap(map); }, AvailableIslandsCount);
    _islands[i]->Animate();
  }
  PlayerProgress::HintOpenWorldMap = false;
  backBtn->clicked.Add(this, [this] { LoadScene(IsLastIslandHere() ? Scene::LevelMap : Scene::MainMenu); });
  _switchWorldMapButton->clicked.Add(this, &WorldMapManager::SwitchWorldMapButton);
  Get<SwipeManager>()->OnSwipeLeft.Add(this, [this] { OnSwipeTo(1); });
  Get<SwipeManager>()->OnSwipeRight.Add(this, [this] { OnSwipeTo(0); });
  // The level map redirects here if its island hasn't been downloaded yet. Start the download.
  FadeManager::FadeOutDelayed(*this, FadeManager::usualTime, [this] {
    if (!IsLastIslandHere()) OpenMap(LastMap::Island());
  });

  // The second page has just been unlocked. Start on the first one, where a hand shows how to switch.
  if (LevelSeries::islands.HighestWon() >= secondPageOpens && !isSecondPageShown) {
    isSecondPageShown = true;
    shownPage = 0;
  }
  ShowPage(shownPage);
}

void WorldMapManager::OpenMap(int map) {
  UIManager::DisableUI();
  if (_islands[map]->IsInDev) return underConstructionPopup->OpenPopup();
  if (!_islands[map]->IsUnlocked) return lockedIslandPopup->OpenPopup();
  const auto enter = [self = Ref(this), map] {
    if (!self) return;
    LastMap::island = map;
    self->LoadScene(Scene::LevelMap);
  };
  AssetPacksManager::GetOnDemandAsset(AssetPacksManager::PackOfSeason(map + 1), enter);
}

void WorldMapManager::SwitchWorldMapButton() { ShowPage(shownPage == 0 ? 1 : 0); }

// Ignores swipes over a popup.
void WorldMapManager::OnSwipeTo(int page) const {
  if (PopUp::IsNothingOpen()) ShowPage(page);
}

void WorldMapManager::ShowPage(int shown) const {
  shownPage = shown;
  for (int page = 0; page < static_cast<int>(_worldMapStates.size()); ++page)
    _worldMapStates[page]->SetActive(page == (shown == 1));
}

}  // namespace quill
