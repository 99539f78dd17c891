// The postman on the map: stands at a level, runs along the road to the next one after a win or to whichever
// the player taps, and opens the chests on his way.
#pragma once

#include "engine/object/component.h"
#include "engine/object/one.h"

namespace quill {

class Animator;
class AudioSource;
class MapFinder;
class MapReferences;
struct IslandPlan;

class FollowPath final : public Component, public One<FollowPath> {
 public:
  static void Describe(Type<FollowPath>& type);

  void Setup(MapReferences& map, MapFinder& left, MapFinder& right);

  // To a level of this island, 1 to 50. Where he stands there already, the panel opens at once.
  void MoveTo(int level, bool openLevelPanel, bool hasChest);

  // For an ad that he had to watch at a chest. The map begins anew after it.
  static inline bool owesNoAdsOffer = false;

  int NextStop() const;  // the level at which he stands once he has landed and run on
  Vec2 PlaceOnLand() const { return Object().LocalPosition(); }

  void OnFrame() override;

 private:
  enum class State { idle = 0, run = 2, stopRun = 3 };  // as the animator counts them

  void GetStartPosition();
  Routine SetStartPosition();
  bool ShouldProceedToNextLevel() const;
  Routine Move(int level, bool openLevelPanel, bool hasChest);
  Routine RunTo(int waypoint);
  void Advance(int waypoint, double way);
  Routine OpenChest();
  void ShowChest(int level);
  void EndRun(int level, bool openLevelPanel);
  void StopRunning();
  void GetCloseToCameraIfTooFar(int targetWaypoint);

  const IslandPlan& Plan() const;
  Vec2 Waypoint(int index) const;
  void Show(State newState);
  void JumpLandingSound();
  void RaiseDust(Vec2 way) const;

  double speed = 374;  // units of the map a second: at this pace his feet don't slide

  Ref<MapReferences> map;
  Ref<MapFinder> leftFinder, rightFinder;
  Ref<Animator> anim;
  Ref<AudioSource> runningAudio;
  Vec2 normalScale;
  double sinceDust = 0;  // units of way
  int currentWaypoint = 0;
  int currentLevelIndex = 1;
  bool continueAfterLevel = false;
  bool hasChestAfterLastLevel = false;
  bool isPlayerPositioned = false;
  bool isChestOpen = false;
  RoutineHandle move;
};

}  // namespace quill
