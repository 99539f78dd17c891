// The big red button: a bomb straight down, through whatever is built there, to the ground; and nobody of the
// stage who stands outside a dome is left.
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
  int stage = 0;  // for which it was meant
  double killerBlastRadius = 22;
  int killerBlastForce = 350;
};

// The light that fills the view for a moment.
class NukeFlash final : public Component {
 public:
  void OnStart() override;
};

}  // namespace quill
