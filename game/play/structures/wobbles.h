// Too heavy to fly off, but it stands on a foot: a blast that breaks nothing still rocks it.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/feels_blast.h"

namespace quill {

class Wobbles final : public Component, public FeelsBlast {
 public:
  static void Describe(Type<Wobbles>& type);

  void OnEnable() override { Join(); }
  void OnDisable() override { Leave(); }
  void OnBlast(Vec2 center, double radius) override;

 private:
  double strength = 2;  // units a second for its head, from a blast right beside it
};

}  // namespace quill
