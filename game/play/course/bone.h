// Something in the earth, long forgotten. It falls once a blast has taken all that it was stuck in.
#pragma once

#include "engine/object/component.h"
#include "game/play/hits/feels_blast.h"

namespace quill {

class Bone final : public Component, public FeelsBlast {
 public:
  void OnEnable() override { Join(); }
  void OnDisable() override { Leave(); }
  void OnBlast(Vec2 center, double radius) override;

 private:
  Routine Feel();
};

}  // namespace quill
