// The meteorite skill: drops a meteorite on the chosen position. With certain pets, several small ones fall.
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
  TemplateName smallMeteorite;  // if empty, pets don't split the meteorite
};

}  // namespace quill
