// What follows from the events of a level: a cleared stage opens the way on, the view and the postman move to
// the next, and whoever dies is offered one more life before the level is lost.
#pragma once

#include "engine/object/hold.h"
#include "engine/object/one.h"

namespace quill {

class LevelProgression;
struct Pet;

class LevelCourse final : public Component, public One<LevelCourse> {
 public:
  void GoOn();    // to the next stage; a dead player may come back where he fell
  void Finish();  // the last stage is won

  double thanksTime = 0;       // of whoever is rescued here; the way on waits for it
  static bool WasWonBefore();  // whoever was to be rescued here is long free

  void OnStart() override;
  void OnFrame() override;
  void OnPause(bool paused) override;
  void OnQuit() override { OnPause(true); }

 private:
  LevelProgression& Level() const;
  void Begin();
  void BringPet();

  void StageCleared();
  void Cheer();
  void OfferWayOn();
  Routine OpenWayOnSoon();
  void OpenWayOn();
  void MoveOn();
  void PlaceRearEdge();
  void PlaceEdge(const Ref<SceneObject>& edge, double distance) const;
  bool IsWon() const;  // though he hasn't ended it yet
  void Leave();

  void PlayerDied();
  void PlayerRespawned();
  Routine Mourn();
  bool OfferLife();
  void SparePlayer();
  void EndSparing();
  static bool IsAnythingMoving();
  bool MayStarsFollow() const;
  bool IsHelpLeft() const;  // for whoever has shot everything
  void FightGoesOn() { truce = 0; }

  const Pet* pet = nullptr;              // that he has brought along
  Ref<SceneObject> frontEdge, rearEdge;  // what falls out of the stage ends here
  RoutineHandle mourning;
  bool wasLifeOffered = false;
  Hold spared;                    // from a boss who is falling
  bool wereShotsOffered = false;  // since he ran dry
  double emptyHanded = 0;         // seconds since his last shot
  double calm = 0;                // and since anything moved
  double truce = 0;               // … or anybody was hurt
  RoutineHandle wayOn;
};

}  // namespace quill
