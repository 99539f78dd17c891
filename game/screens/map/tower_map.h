// The tower of the princess, in place of an island: fifty doors, one above the other, the postman on its
// stairs, and at the top whoever waits for him.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/scroll_view.h"

namespace quill {

class Animator;
class MapFinder;
class PrincessController;
class TowerDoor;

class TowerMap final : public Component {
 public:
  static void Describe(Type<TowerMap>& type);

  void Setup(MapFinder& top, MapFinder& bottom);
  void SetInteractable(bool on);
  void ScrollToPostman(double duration);

  void OnFrame() override;

 private:
  void SetupDoors();
  Routine Arrive();
  void GoToLevel(int level);
  Routine Visit(int level);
  void ScrollTo(double height, double duration);
  double Offset(double height) const;  // of the land, with this height in the middle of the view

  // --- The postman. He knows his way by its stops: "start", "level 1" … "balcony", and the turns between
  // them.
  int StopOf(int level) const;
  void StandAt(int stop);
  void ComeCloser(int stop);
  Routine Climb(int stop);
  Routine FreePrincess();
  double Feet() const;  // how high he stands on the land
  void Show(int state);

  Ref<ScrollView> view;
  Ref<SceneObject> levels, way, postman;
  Ref<PrincessController> princess;
  Ref<SceneObject> princessDoor;
  Ref<MapFinder> topFinder, bottomFinder;

  std::vector<Ref<TowerDoor>> doors;  // level 1 first
  std::vector<Ref<SceneObject>> stops;
  int stopBelow = 0, stopAbove = 0;  // he stands at one, or is on the way between two
  bool isFollowed = false;           // by the view
  RoutineHandle climbing;
};

}  // namespace quill
