// How the postman arrives, celebrates and leaves, with dust and sounds of steps and landings. Animation clips
// call many of these functions by name.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Animator;
class Hum;
class PlayerController;

class PlayerMoves final : public Component {
 public:
  static void Describe(Type<PlayerMoves>& type);

  void JumpIn();  // to the next stage
  void ActivateVictoryAnim();
  void ExitAnimation();
  void JumpFromMainMenu();

  void OnCreate() override;

 private:
  void FinishVictory();
  void VictorySound();
  void JumpSound();

  // --- Called by animation clips
  void StopPlayer();
  void SpawnBlast();
  void JumpLandingSound();
  void ActivateDust();
  void StartRunningSound();
  void StopRunning();
  void ExitSound();

  Ref<PlayerController> player;
  Ref<Animator> anim;
  Ref<Hum> steps;  // looping sound while the postman runs
};

}  // namespace quill
