#include "game/ui/scenes/scenes_loader.h"

#include "engine/assets/scenes.h"
#include "engine/input/input.h"
#include "engine/time/clock.h"
#include "game/profile/progress/level_info.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/ads/inter_ad_controller.h"
#include "game/ui/scenes/fade_manager.h"

namespace quill::ScenesLoader {

namespace {

constexpr const char* sceneNames[] = {"GDPRScene", "InitScene", "Intro",    "MainMenu", "Shop",
                                      "LevelMap",  "Level",     "WorldMap", "AdsScene"};
constexpr double fadeTime = 0.15;
constexpr double longestOpening = 15;  // seconds until a new scene lifts the loading screen,
constexpr int fewestFrames = 100;      // and frames: a slow machine needs more time, not another scene

bool isLoading = false;
int changes = 0;
bool endsWithFade = false;
Ref<SceneLoad> load;

bool IsLevel(int sceneIndex) { return sceneIndex == Level_Scene_Index || sceneIndex == Level_Building_Scene; }

void LeaveLevel() {
  LevelInfo::IsTrialLevel = false;
  LevelInfo::IsTowerLevel = false;
  LevelInfo::MultitouchEnabled = false;
  Input::SetMultitouch(false);
}

void EndWithNextFadeOut() {
  if (std::exchange(endsWithFade, true)) return;
  FadeManager::OnFadeOut().Add([] { isLoading = false; });
}

// Nobody must be left before a loading screen that never ends.
void Recover(int sceneIndex, bool activateOnLoad) {
  Log::Error("The scene {} could not be loaded", sceneNames[sceneIndex]);
  if (sceneIndex != Main_Menu_Index)
    LoadSceneAsync(Main_Menu_Index, activateOnLoad);
  else
    FadeManager::FadeOut(fadeTime);
}

// A scene that is broken inside never says that it is ready.
Routine WatchOpening(int sceneIndex) {
  const int change = changes;
  const std::function<bool()> hadItsFrames = [enough = Time::Frame() + fewestFrames] {
    return Time::Frame() >= enough;
  };
  co_await RealSeconds(longestOpening);
  co_await Until(hadItsFrames);
  if (isLoading && changes == change) Recover(sceneIndex, true);
}

Routine TellWhenOver(Ref<SceneLoad> mine, int openedBefore, std::function<void(bool opened)> whenOver) {
  co_await Until([mine] { return !mine; });
  if (!load) whenOver(Scenes::OpenedCount() != openedBefore);  // else another one has taken its place
}

void Load(int sceneIndex, bool activateOnLoad, std::function<void(bool opened)> whenOver) {
  const int openedBefore = Scenes::OpenedCount();
  load = Scenes::Load(sceneNames[sceneIndex], activateOnLoad);
  static_cast<void>(TellWhenOver(load, openedBefore, std::move(whenOver)));
}

// In a scene of its own.
Routine PlayAd() {
  AdsManager* ads = AdsManager::Instance();
  if (!ads || !ads->CanShowInterAd()) co_return;
  Completion<> sceneOpened;
  LoadAdsScene([sceneOpened](bool opened) mutable { sceneOpened.Complete(opened); });
  if (co_await sceneOpened) co_await ads->ShowInter_time();
}

Routine Change(int sceneIndex, bool showsAd) {
  if (showsAd) co_await PlayAd();
  FadeManager::FadeIn([sceneIndex] { LoadSceneAsync(sceneIndex, true); }, fadeTime);
}

}  // namespace

bool IsLoading() { return isLoading; }

void LoadScene(int sceneIndex, bool mayShowAd) {
  if (std::exchange(isLoading, true)) return;
  ++changes;
  mayShowAd = mayShowAd && InterAdController::StatusInterstitialByScene(CurrentScene, sceneIndex);
  if (sceneIndex != CurrentScene) {
    PreviousScene = CurrentScene == Level_Scene_Index ? Level_Map_Index : CurrentScene;
    if (CurrentScene == Level_Scene_Index) LeaveLevel();
  }
  IsComingFromLevel = IsLevel(CurrentScene);
  if (sceneIndex == Main_Menu_Index) PreviousScene = Main_Menu_Index;
  static_cast<void>(Change(sceneIndex, mayShowAd));
}

void RestartScene(bool mayShowAd) { LoadScene(CurrentScene, mayShowAd); }
void LoadPreviousScene(bool mayShowAd) { LoadScene(std::max(PreviousScene, Main_Menu_Index), mayShowAd); }

void LoadSceneAsync(int sceneIndex, bool activateOnLoad) {
  EndWithNextFadeOut();
  OnSceneStartChange.Raise();
  CurrentScene = sceneIndex == Level_Building_Scene ? Level_Scene_Index : sceneIndex;
  Load(CurrentScene, activateOnLoad, [sceneIndex = CurrentScene, activateOnLoad](bool opened) {
    if (!opened) return Recover(sceneIndex, activateOnLoad);
    OnSceneLoaded.Raise();
    static_cast<void>(WatchOpening(sceneIndex));
  });
}

bool IsReadyToActivate() { return load && load->Ready(); }
void Activate() {
  if (load) load->mayOpen = true;
}

void LoadAdsScene(std::function<void(bool)> callback) {
  FadeManager::FadeIn(
      [callback = std::move(callback)] {
        OnSceneStartChange.Raise();
        CurrentScene = Ads_Scene_Index;
        Load(Ads_Scene_Index, true, callback);
      },
      fadeTime);
}

}  // namespace quill::ScenesLoader
