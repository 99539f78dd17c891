// Which scene is open, for all who only ask; scenes_loader.h leads from one to the next.
#pragma once

#include "engine/data/names.h"
#include "engine/object/event.h"

namespace quill {

// By their files' names, in the order in which a first launch sees them.
// The older shop and inventory are for developers alone.
NAMED_ENUM(Scene, GDPRScene, InitScene, Intro, MainMenu, Shop, LevelMap, Level, WorldMap, AdsScene, OlderShop,
           OlderInventory)

namespace ScenesLoader {

inline Scene CurrentScene = Scene::GDPRScene;  // open, or being loaded
inline Scene PreviousScene = Scene::MainMenu;  // where going back leads
inline bool IsComingFromLevel = false;         // the last change began in a level
inline bool IsComingFromAd = false;            // … and an ad filled the screen on the way

inline Event<> OnSceneStartChange;  // a load begins; the ads scene's too
inline Event<> OnSceneLoaded;       // a scene of the game has opened

inline bool IsShop() { return CurrentScene == Scene::Shop; }
inline bool IsInLevel() { return CurrentScene == Scene::Level; }
inline bool IsInGame() { return CurrentScene >= Scene::MainMenu && CurrentScene != Scene::AdsScene; }

}  // namespace ScenesLoader

}  // namespace quill
