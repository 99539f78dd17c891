// For heavy objects on a narrow base: blasts that don't break them make them rock.
#pragma once

#include "engine/object/component.h"
#include "engine/object/type.h"
#include "game/play/hits/blast_listener.h"

namespace quill {

class Wobbles final : public Component, public BlastListener {
 public:
  static void Describe(Type<Wobbles>& type);

  void OnEnable() override { Register(); }
  void OnDisable() override { Unregister(); }
  void OnBlast(Vec2 center, double radius) override;

 private:
  double strength = 2;  // speed of its top after a blast right next to it, in units per second
};

}  // namespace quill
