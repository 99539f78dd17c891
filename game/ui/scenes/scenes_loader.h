// The way from one scene to the next. A change is exclusive: until the new scene has
// faded out the loading screen, further requests are dropped.
#pragma once

#include <functional>

#include "game/base/open_scene.h"
#include "game/profile/progress/played.h"

namespace quill::ScenesLoader {

// The normal way. Unless forbidden, the ads' own rules decide whether one comes first.
void LoadScene(Scene scene, bool mayShowAd);    // from a level into its scene: the same level anew
void Play(const Played& next, bool mayShowAd);  // into any other
void RestartScene(bool mayShowAd);
// Reads a scene bit by bit before it is asked for: the time in which the loading screen appears is short.
void Expect(Scene scene);
bool IsLoading();  // a change is on its way

// The load itself, without a fade; the scene may have to wait for Activate. A scene that can't be loaded
// gives way to the main menu.
void LoadSceneAsync(Scene scene, bool activateOnLoad, const Played& next = {});
bool IsReadyToActivate();
void Activate();

// The backdrop of an ad between two scenes. Tells whether it is there.
void LoadAdsScene(std::function<void(bool opened)> callback);

}  // namespace quill::ScenesLoader
