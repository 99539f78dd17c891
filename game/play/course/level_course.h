// Runs the course of a level in response to its events: lets the player continue after a cleared stage, moves
// the camera and the postman, offers a revive or more shots, and decides when the level is lost.
#pragma once

#include "engine/object/ref_counted_flag.h"
#include "engine/object/singleton.h"

namespace quill {

class LevelProgression;
struct Pet;

class LevelCourse final : public Component, public Singleton<LevelCourse> {
 public:
  void ContinueToNextStage();  // starts the move to the next stage, or offers a revive if the postman is dead
  void Finish();               // wins the level, unless the postman is dead

  // Seconds that a rescue takes after the last enemy's death. The player can't continue during that time.
  double rescueTime = 0;
  // True if the level has been won before. Characters who were rescued then don't appear again.
  static bool WasWonBefore();

  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override;
  void OnQuit() override { OnPause(true); }

 private:
  LevelProgression& Level() const;
  void Begin();
  void SpawnPet();

  void OnStageCleared();
  void Cheer();
  void OpenWayForwardSoon();
  Routine WaitThenOpenWayForward();
  void OpenWayForward();
  void MoveToNextStage();
  void PlaceRearEdgeOfStage();
  void PlaceEdge(const Ref<SceneObject>& edge, double distance) const;
  bool IsWinPending() const;  // the last enemy is dead, but the level hasn't ended yet
  void Leave();

  void OnPlayerDied();
  void OnPlayerRespawned();
  Routine OfferReviveOrLose();
  bool OfferRevive();
  void MakePlayerInvulnerable();
  void EndInvulnerability();
  bool IsLastBossDying() const;  // the last boss is beaten, but its death still plays
  static bool IsAnythingMoving();
  bool MustWaitForStar() const;
  bool IsHelpLeft() const;  // a skill or pet could still win after the last shot
  void ResetHitTimer() { secondsWithoutHits = 0; }

  const Pet* pet = nullptr;              // the pet in the level now
  Ref<SceneObject> frontEdge, rearEdge;  // triggers that remove what falls out of the stage
  RoutineHandle deathRoutine;
  bool wasReviveOffered = false;
  ScopedHold protection;            // invulnerability while a beaten boss falls
  bool wereShotsOffered = false;    // since the shots ran out
  double secondsWithoutShots = 0;   // seconds since the last shot ended
  double secondsWithoutMotion = 0;  // seconds without movement after the last shot
  double secondsWithoutHits = 0;    // seconds without any damage after the last shot
  RoutineHandle wayForwardRoutine;
};

}  // namespace quill
