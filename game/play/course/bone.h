// A bone buried in the ground. It falls once a blast has removed all the ground around it.
#pragma once

#include "engine/object/component.h"
#include "game/play/hits/blast_listener.h"

namespace quill {

class Bone final : public Component, public BlastListener {
 public:
  void OnEnable() override { Register(); }
  void OnDisable() override { Unregister(); }
  void OnBlast(Vec2 center, double radius) override;

 private:
  Routine FallIfLoose();
};

}  // namespace quill
