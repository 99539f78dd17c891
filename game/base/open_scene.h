// Which scene is open, for all who only ask; scenes_loader.h leads from one to the next.
#pragma once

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

inline bool IsShop() { return CurrentScene == Shop_Scene_Index; }
inline bool IsInLevel() { return CurrentScene == Level_Scene_Index; }
inline bool IsInGame() { return CurrentScene >= Main_Menu_Index && CurrentScene <= World_Map_Index; }

}  // namespace quill::ScenesLoader
