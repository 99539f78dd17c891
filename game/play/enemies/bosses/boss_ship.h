// The pirates' soup tureen. The first shot calls it up. Its captain stays below his lid until his crew is
// gone, and it goes down with him.
#pragma once

#include "engine/assets/names.h"
#include "engine/object/type.h"
#include "engine/time/routine.h"
#include "game/play/level/starts_with_level.h"

namespace quill {

class Animator;
class EnemyController;

class BossShip final : public StartsWithLevel {
 public:
  static void Describe(Type<BossShip>& type);

 protected:
  void Init() override;

 private:
  void Appear();
  void Arrive();  // called by the clip
  Routine Creak();
  void CrewMemberDied();
  void ShowCaptain();
  void Sink();
  void PlaySound(const SoundName& sound) const;

  Ref<EnemyController> _captain;
  Ref<EnemyController> lookout;  // of the crew; without the others to hold the ship, he falls out of his cup
  double creakDelayMin = 3, creakDelayMax = 7;

  Ref<Animator> _animator;
  std::vector<Ref<EnemyController>> crew;
  RoutineHandle creaking;
};

}  // namespace quill
