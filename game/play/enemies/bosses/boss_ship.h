// The pirates' ship, a soup tureen. The first shot makes it appear. Its captain stays under the lid until the
// crew is dead, and the ship sinks when the captain dies.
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
  Ref<EnemyController> lookout;  // falls out of the crow's nest when the rest of the crew is dead
  double creakDelayMin = 3, creakDelayMax = 7;

  Ref<Animator> _animator;
  std::vector<Ref<EnemyController>> crew;
  RoutineHandle creaking;
};

}  // namespace quill
