// Brings a star down on the place that the finger has chosen; with some pets, several small ones.
#pragma once

#include "game/play/player/skills/skill_aim.h"

namespace quill {

class ChooseMeteorLocation final : public SkillAim {
 public:
  static void Describe(Type<ChooseMeteorLocation>& type);

 private:
  void Launch() override;
  Routine DropMeteors();
  void Drop(Vec2 from, const TemplateName& star) const;

  TemplateName meteorite;
  TemplateName smallMeteorite;  // none: it is too great for any pet to break
};

}  // namespace quill
