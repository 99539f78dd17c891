// The nuke skill: a bomb that falls through all structures to the ground. Kills all enemies of the stage
// except those inside a shield.
#pragma once

#include "game/play/player/skills/skill_aim.h"
#include "game/play/shots/rockets/basic_rocket_controller.h"

namespace quill {

class ChooseNukeLocation : public SkillAim {
 public:
  static void Describe(Type<ChooseNukeLocation>& type);

 protected:
  void Launch() override;

 private:
  TemplateName bomb;
};

class NukeController final : public BasicRocketController {
 public:
  static void Describe(Type<NukeController>& type);

  void Explode(const Collider* other) override;
  void OnStart() override;
  void OnFrame() override;
  void OnTrigger(const Trigger& trigger) override;

 private:
  int stage = 0;  // index of the stage in which it was dropped
  double killerBlastRadius = 22;
  int killerBlastForce = 350;
};

// Fills the view with light for a moment.
class NukeFlash final : public Component {
 public:
  void OnStart() override;
  void OnLateFrame() override;
};

}  // namespace quill
