#include "game/ui/scenes/scenes_loader.h"

#include "engine/assets/assets.h"
#include "engine/assets/scenes.h"
#include "engine/time/clock.h"
#include "game/profile/progress/last_map.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/ads/inter_ad_controller.h"
#include "game/ui/scenes/fade_manager.h"

namespace quill::ScenesLoader {

namespace {

constexpr double fadeTime = 0.15;
// A new scene must fade out the loading screen within 15 seconds. Slow devices have at least 100 frames for
// it.
constexpr double longestOpening = 15;
constexpr int fewestFrames = 100;

bool isLoading = false;
int changes = 0;
bool endsWithFade = false;
Ref<SceneLoad> load;

void ListenForFadeOut() {
  if (std::exchange(endsWithFade, true)) return;
  FadeManager::OnFadeOut.Add([] { isLoading = false; });
}

// Falls back to the main menu. If the main menu itself has failed, removes the loading screen, which would
// otherwise stay forever.
void RecoverFromFailedLoad(Scene scene, bool activateOnLoad) {
  Log::Error("The scene {} could not be loaded", ToString(scene));
  if (scene != Scene::MainMenu)
    LoadSceneAsync(Scene::MainMenu, activateOnLoad);
  else
    FadeManager::FadeOut(fadeTime);
}

// Recovers from a scene that has opened but never fades out the loading screen.
Routine WatchLoadingScreen(Scene scene) {
  const int change = changes;
  const std::function<bool()> hadItsFrames = [enough = Time::Frame() + fewestFrames] {
    return Time::Frame() >= enough;
  };
  co_await RealSeconds(longestOpening);
  co_await Until(hadItsFrames);
  if (isLoading && changes == change) RecoverFromFailedLoad(scene, true);
}

Routine NotifyWhenLoadEnds(Ref<SceneLoad> mine, int openedBefore, std::function<void(bool opened)> whenOver) {
  co_await Until([mine] { return !mine; });
  if (!load) whenOver(Scenes::OpenedCount() != openedBefore);  // else a newer load has replaced this one
}

void Load(Scene scene, bool activateOnLoad, std::function<void(bool opened)> whenOver) {
  const int openedBefore = Scenes::OpenedCount();
  load = Scenes::Load(std::string(ToString(scene)), activateOnLoad);
  static_cast<void>(NotifyWhenLoadEnds(load, openedBefore, std::move(whenOver)));
}

// Shows an interstitial ad, if one is due, in the ads scene.
Routine ShowAdIfDue() {
  AdsManager* ads = AdsManager::Instance();
  if (!ads || !ads->CanShowInterAd()) co_return;
  Completion<> sceneOpened;
  LoadAdsScene([sceneOpened](bool opened) mutable { sceneOpened.Complete(opened); });
  if (co_await sceneOpened) co_await ads->ShowInter_time();
}

Routine Change(Scene scene, PlayedLevel next, bool showsAd) {
  if (showsAd) co_await ShowAdIfDue();
  Preload(scene);
  if (scene == Scene::Level && next.Exists()) Scenes::PreloadWithScene(next.FileName());
  FadeManager::FadeIn([=] { LoadSceneAsync(scene, true, next); }, fadeTime);
}

void RequestSceneChange(Scene scene, const PlayedLevel& next, bool mayShowAd) {
  if (std::exchange(isLoading, true)) return;
  ++changes;
  const bool showsAd = mayShowAd && InterAdController::StatusInterstitialByScene(CurrentScene, scene);
  if (scene == Scene::MainMenu)
    PreviousScene = Scene::MainMenu;
  else if (scene != CurrentScene)
    PreviousScene = IsInLevel() ? Scene::LevelMap : std::max(CurrentScene, Scene::MainMenu);
  IsComingFromLevel = IsInLevel();
  static_cast<void>(Change(scene, next, showsAd));
}

}  // namespace

bool IsLoading() { return isLoading; }

void LoadScene(Scene scene, bool mayShowAd) {
  RequestSceneChange(scene, scene == CurrentScene ? PlayedLevel::Current() : PlayedLevel{}, mayShowAd);
}
void Play(const PlayedLevel& next, bool mayShowAd) { RequestSceneChange(Scene::Level, next, mayShowAd); }
void RestartScene(bool mayShowAd) { LoadScene(CurrentScene, mayShowAd); }

void Preload(Scene scene) {
  if (load && load->mayOpen) return;  // another scene is about to open
  std::vector<TemplateName> copied;
  // An island's files may still have to be downloaded.
  const bool isHere = Assets::Has(LastMap::MapTemplate());
  if (scene == Scene::LevelMap && isHere) copied = {LastMap::MapTemplate(), "LevelMarker"_template};
  load = Scenes::Load(std::string(ToString(scene)), false, std::move(copied));
}

void LoadSceneAsync(Scene scene, bool activateOnLoad, const PlayedLevel& next) {
  ListenForFadeOut();
  PlayedLevel::Begin(next);
  OnSceneStartChange.Raise();
  IsComingFromAd = CurrentScene == Scene::AdsScene;
  CurrentScene = scene;
  Load(scene, activateOnLoad, [=](bool opened) {
    if (!opened) return RecoverFromFailedLoad(scene, activateOnLoad);
    OnSceneLoaded.Raise();
    static_cast<void>(WatchLoadingScreen(scene));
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
        CurrentScene = Scene::AdsScene;
        Load(Scene::AdsScene, true, callback);
      },
      fadeTime);
}

}  // namespace quill::ScenesLoader
