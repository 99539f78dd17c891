// Changes scenes. Only one change runs at a time: further requests are ignored until the new scene has faded
// out the loading screen.
#pragma once

#include <functional>

#include "game/base/open_scene.h"
#include "game/profile/progress/played_level.h"

namespace quill::ScenesLoader {

// The usual way to change scenes. `mayShowAd` permits an interstitial ad; the ads' own rules decide whether
// one is shown.
void LoadScene(Scene scene, bool mayShowAd);         // Scene::Level from within a level restarts that level
void Play(const PlayedLevel& next, bool mayShowAd);  // opens a level, tower room or trial
void RestartScene(bool mayShowAd);
// Loads a scene over several frames before it is requested, because the fade to the loading screen is too
// short for loading everything.
void Preload(Scene scene);
bool IsLoading();  // a scene change is in progress

// Loads a scene without a fade. If `activateOnLoad` is false, the scene opens only after `Activate()`. If it
// can't be loaded, the main menu opens instead.
void LoadSceneAsync(Scene scene, bool activateOnLoad, const PlayedLevel& next = {});
bool IsReadyToActivate();
void Activate();

// Opens `Scene::AdsScene`, the background for an interstitial ad. The callback receives whether the scene has
// opened.
void LoadAdsScene(std::function<void(bool opened)> callback);

}  // namespace quill::ScenesLoader
