// The scenes of the game and the way from one to the next. A change is exclusive: until the new scene has
// faded out the loading screen, further requests are dropped.
#pragma once

#include <functional>

#include "engine/object/event.h"

namespace quill::ScenesLoader {

// Callers pass these numbers, and services outside the game know them.
inline constexpr int GDPR_Scene_Index = 0;
inline constexpr int Init_Scene_Index = 1;
inline constexpr int Intro_Scene_Index = 2;
inline constexpr int Main_Menu_Index = 3;
inline constexpr int Shop_Scene_Index = 4;
inline constexpr int Level_Map_Index = 5;
inline constexpr int Level_Scene_Index = 6;
inline constexpr int World_Map_Index = 7;
inline constexpr int Ads_Scene_Index = 8;
inline constexpr int Level_Building_Scene = 9;  // counts as a level and has no scene of its own

inline int CurrentScene = GDPR_Scene_Index;  // open, or being loaded
inline int PreviousScene = -1;               // where going back leads
inline bool IsComingFromLevel = false;       // the last change began in a level

inline Event<> OnSceneStartChange;  // a load begins; the ads scene's too
inline Event<> OnSceneLoaded;       // a scene of the game has opened

// The normal way. Unless forbidden, the ads' own rules decide whether one comes first.
void LoadScene(int sceneIndex, bool mayShowAd);
void RestartScene(bool mayShowAd);
void LoadPreviousScene(bool mayShowAd);
bool IsLoading();  // a change is on its way

// The load itself, without a fade; the scene may have to wait for Activate. A scene that can't be loaded
// gives way to the main menu.
void LoadSceneAsync(int sceneIndex, bool activateOnLoad);
bool IsReadyToActivate();
void Activate();

// The backdrop of an ad between two scenes. Tells whether it is there.
void LoadAdsScene(std::function<void(bool opened)> callback);
// At once, and without any of the above: after purchases were restored.
void ReloadMainMenu();

inline bool IsShop() { return CurrentScene == Shop_Scene_Index; }
inline bool IsInGame() { return CurrentScene >= Main_Menu_Index && CurrentScene <= World_Map_Index; }

}  // namespace quill::ScenesLoader
