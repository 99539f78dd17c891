// Controller of the level map. It shows an island with its 50 levels or the tower with its 50 rooms, the
// postman, and the buttons around them.
#pragma once

#include "engine/object/singleton.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "game/base/open_scene.h"
#include "game/profile/progress/played_level.h"
#include "game/screens/map/level.h"
#include "game/ui/panels/scene_menu.h"

namespace quill {

class MapFinder;
class MapReferences;
class ShopInvitation;
class TowerMap;

class LevelMapManager final : public SceneMenu, public Singleton<LevelMapManager> {
 public:
  static void Describe(Type<LevelMapManager>& type);

  static inline Event<double> mapReady;  // raised with the screen's aspect ratio, width / height

  // Opens the island or the tower. The tower's back button returns to where the player came from.
  static void OpenMap(PlayedLevel::Kind which);
  bool IsTower() const { return shown == PlayedLevel::Kind::Tower; }

  int islandIndex = 0;  // from 0
  int FirstLevel() const;
  PlayedLevel LevelAt(int place) const;  // `place` is the number on this map, from 1
  // How many of the map's 50 places have a level. The places after them stay locked, and the postman never
  // goes there.
  int ReachableLevelCount() const { return reachableLevelCount; }
  LevelState StateOf(int place) const;

  void GoToLevel(int level);  // 1 to 50
  void GoToPlayer();          // scrolls to the postman

  void LevelBtnsSetInteractable(bool enable);
  void ButtonsSetActive(bool active);  // the menu's buttons and the levels
  void OnPostmanArrived();             // call it when the postman has arrived; enables all buttons
  void GoToLevelOnArrival(int level);

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void SetupMap();
  void RaiseMapReady();
  void SetupLevels();
  void SetupIsland();
  void SetupTowerMap();
  void SetupTowerGateOnIsland();
  void GoBack();
  void GoToWorldMap() { LoadScene(Scene::WorldMap); }
  Level& MarkerOf(int level) const;

  static inline bool wasTowerOpenedFromMenu = false;

  PlayedLevel::Kind shown = PlayedLevel::Kind::Island;
  int reachableLevelCount = 0;
  int tapped = 0;  // level that was tapped before the postman arrived, or 0
  double lastTapTime = 0;

  Ref<SceneObject> mapPlace;
  Ref<SceneObject> worldMapHand;  // points at the world map's button when a new island has been unlocked
  Ref<Label> title;
  Ref<Button> backBtn, worldMapBtn, shopBtn;
  Ref<GridLayout> presents;
  Ref<ShopInvitation> shopInvitation;
  Ref<MapFinder> leftFinder, rightFinder, topFinder, bottomFinder;

  Ref<MapReferences> map;  // null in the tower
  Ref<TowerMap> tower;
};

}  // namespace quill
