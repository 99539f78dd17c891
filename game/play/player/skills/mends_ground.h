// Refills the ground around the postman after every blast. Used by skills that protect him.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/terrain/stamp_shape.h"
#include "game/play/hits/blast_listener.h"

namespace quill {

class MendsGround final : public Component, public BlastListener {
 public:
  static void Describe(Type<MendsGround>& type);

  void OnBlast(Vec2 center, double radius) override;

  void OnEnable() override { Register(); }
  void OnDisable() override { Unregister(); }

 private:
  void Mend();

  StampShape groundStamp;
  double reach = 4.8;
};

}  // namespace quill
