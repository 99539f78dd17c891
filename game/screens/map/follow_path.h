// The postman on the island map. He stands at a level, runs to the next one after a win or to any that the
// player taps, and opens chests on the way.
#pragma once

#include "engine/object/component.h"
#include "engine/object/singleton.h"

namespace quill {

class Animator;
class AudioSource;
class MapFinder;
class MapReferences;
struct IslandPlan;

class FollowPath final : public Component, public Singleton<FollowPath> {
 public:
  static void Describe(Type<FollowPath>& type);

  void Setup(MapReferences& map, MapFinder& left, MapFinder& right);

  // Sends the postman to a level of this island, 1 to 50. If he is already there, the level panel opens at
  // once. With `hasChest` he opens the chest of the current level first.
  void MoveTo(int level, bool openLevelPanel, bool hasChest);

  // Set when a chest has forced an ad on the player. The map then reloads and offers to remove ads.
  static inline bool mustOfferAdRemoval = false;

  int NextStop() const;  // the level at which the postman stops after his arrival on the map
  Vec2 MapPosition() const { return Object().LocalPosition(); }

  void OnFrame() override;

 private:
  enum class State { idle = 0, run = 2, stopRun = 3 };  // values of the animator's "state"

  void GetStartPosition();
  Routine SetStartPosition();
  bool ShouldProceedToNextLevel() const;
  Routine Move(int level, bool openLevelPanel, bool hasChest);
  Routine RunTo(int waypoint);
  void RunToward(int targetWaypoint, double distance);
  Routine OpenChest();
  void ShowChest(int level);
  void EndRun(int level, bool openLevelPanel);
  void StopRunning();
  void GetCloseToCameraIfTooFar(int targetWaypoint);

  const IslandPlan& Plan() const;
  Vec2 Waypoint(int index) const;
  void Show(State newState);
  void JumpLandingSound();
  void RaiseDust(Vec2 direction) const;

  double speed = 374;  // map units per second; at this speed the postman's feet don't slide

  Ref<MapReferences> map;
  Ref<MapFinder> leftFinder, rightFinder;
  Ref<Animator> anim;
  Ref<AudioSource> runningAudio;
  Vec2 normalScale;
  double distanceSinceDust = 0;  // map units since the last puff of dust
  int currentWaypoint = 0;
  int currentLevelIndex = 1;
  bool continueAfterLevel = false;
  bool hasChestAfterLastLevel = false;
  bool isPlayerPositioned = false;
  bool isChestScreenOpen = false;
  RoutineHandle move;
};

}  // namespace quill
