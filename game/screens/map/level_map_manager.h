// The level map: an island with its 50 levels or the tower with its 50 rooms, the postman on his way, and the
// controls around them.
#pragma once

#include "engine/object/one.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "game/base/open_scene.h"
#include "game/profile/progress/played.h"
#include "game/screens/map/level.h"
#include "game/ui/panels/scene_menu.h"

namespace quill {

class MapFinder;
class MapReferences;
class ShopInvitation;
class TowerMap;

class LevelMapManager final : public SceneMenu, public One<LevelMapManager> {
 public:
  static void Describe(Type<LevelMapManager>& type);

  static inline Event<double> mapReady;  // for what follows the screen's width by height

  static void OpenMap(Played::Kind which);  // from the menu or another map, to which the tower leads back
  bool IsTower() const { return shown == Played::Kind::Tower; }

  int islandIndex = 0;  // from 0
  int FirstLevel() const;
  Played LevelAt(int place) const;  // from 1
  // How many of them there are to play; the others stay locked, and the postman stays before them.
  int ReachableLevels() const { return reachable; }
  LevelState StateOf(int place) const;

  void GoToLevel(int level);  // 1 to 50
  void GoToPlayer();          // brings him into view

  void LevelBtnsSetInteractable(bool enable);
  void ButtonsSetActive(bool active);  // the controls and the levels
  void PostmanHasCome();               // from now on the player may go where he likes

  void OnCreate() override;
  void OnStart() override;

 private:
  void SetupMap();
  void TellReady();
  void SetupLevels();
  void SetupIsland();
  void SetupTower();
  void SetupTowerOnIsland();
  void GoBack();
  void RememberTap(int level);
  void GoToWorldMap() { LoadScene(Scene::WorldMap); }
  Level& MarkerOf(int level) const;

  static inline bool isTowerFromMenu = false;

  Played::Kind shown = Played::Kind::Island;
  int reachable = 0;
  int tapped = 0;  // the level to which he goes as soon as he may
  double tappedAt = 0;

  Ref<SceneObject> mapPlace;
  Ref<SceneObject> worldMapHand;  // points at the next island once all levels of this one are won
  Ref<Label> title;
  Ref<Button> backBtn, worldMapBtn, shopBtn;
  Ref<GridLayout> presents;
  Ref<ShopInvitation> shopInvitation;
  Ref<MapFinder> leftFinder, rightFinder, topFinder, bottomFinder;

  Ref<MapReferences> map;  // of an island
  Ref<TowerMap> tower;
};

}  // namespace quill
