// Which scene is open, for code that only reads it. To change scenes, see scenes_loader.h.
#pragma once

#include "engine/data/names.h"
#include "engine/object/event.h"

namespace quill {

// Named after the scene files, in the order in which a new player sees them. `OlderShop` and `OlderInventory`
// are for developers only.
NAMED_ENUM(Scene, GDPRScene, InitScene, Intro, MainMenu, Shop, LevelMap, Level, WorldMap, AdsScene, OlderShop,
           OlderInventory)

namespace ScenesLoader {

inline Scene CurrentScene = Scene::GDPRScene;  // the open scene, or the one being loaded
inline Scene PreviousScene = Scene::MainMenu;  // where the back button leads
inline bool IsComingFromLevel = false;         // the last scene change started in a level
inline bool IsComingFromAd = false;            // a full-screen ad was shown during the last scene change

inline Event<> OnSceneStartChange;  // a scene starts to load, including `AdsScene`
inline Event<> OnSceneLoaded;       // a scene other than `AdsScene` has opened

inline bool IsShop() { return CurrentScene == Scene::Shop; }
inline bool IsInLevel() { return CurrentScene == Scene::Level; }
inline bool IsInGame() { return CurrentScene >= Scene::MainMenu && CurrentScene != Scene::AdsScene; }

}  // namespace ScenesLoader

}  // namespace quill
