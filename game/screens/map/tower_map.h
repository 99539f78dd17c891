// The map of the princess's tower: fifty doors above each other, the postman on the stairs, and the princess
// at the top.
#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/ui/scroll_view.h"

namespace quill {

class Animator;
class AudioSource;
class MapFinder;
class PrincessController;
class TowerDoor;

class TowerMap final : public Component {
 public:
  static void Describe(Type<TowerMap>& type);

  void Setup(MapFinder& top, MapFinder& bottom);
  void SetInteractable(bool on);
  void GoToLevel(int level);
  SceneObject& DoorOf(int level) const;
  void ScrollToPostman(double duration);

  void OnFrame() override;

 private:
  void SetupDoors();
  Routine Arrive();
  Routine Visit(int level);
  void ScrollTo(double height, double duration);
  double ScrollOffsetFor(double height) const;  // scroll position that centers the view on this height

  // --- The postman. He moves along `stops`: "start", "level 1" … "balcony", and the turns between them.
  int StopIndexOf(int level) const;
  void PlacePostmanAt(int stop);
  void ShortenClimbTo(int stop);
  Routine Climb(int stop);
  void StopStepSound();
  Routine FreePrincess();
  double Feet() const;  // y of the postman's feet in the scrolled content
  void Show(int state);

  Ref<ScrollView> view;
  Ref<SceneObject> levels, way, postman;
  Ref<PrincessController> princess;
  Ref<SceneObject> princessDoor;
  Ref<MapFinder> topFinder, bottomFinder;

  std::vector<Ref<TowerDoor>> doors;  // level 1 first
  std::vector<Ref<SceneObject>> stops;
  // Indices in `stops`. They are equal while the postman stands at a stop.
  int indexOfStopBelow = 0, indexOfStopAbove = 0;
  bool followsPostman = false;  // the view scrolls along with the postman
  RoutineHandle climbing;
  Ref<AudioSource> stepSound;
};

}  // namespace quill
