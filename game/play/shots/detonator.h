// Makes a ball explode in flight when the player taps.
#pragma once

#include "engine/object/component.h"
#include "game/play/hits/explosion.h"

namespace quill {

class Detonator final : public Component, public Explosion {
 public:
  void OnCreate() override;

 private:
  void Detonate();
};

}  // namespace quill
